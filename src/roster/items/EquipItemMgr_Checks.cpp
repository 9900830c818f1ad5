/*
 * Decides whether a piece of equipment is worth offering to a hero. IsCompareItem picks the heroes
 * from the item's grade or primary ability, and the CompareItem overload that takes an id answers
 * for one hero at a time. Both overloads first look for an empty slot and weigh the item against
 * the worn one only when there is none. SetCombatValue leaves the differences in _compareCombatDmg
 * and _compareCombatArmor, so it has to run before GetIsGrownUp is asked.
 */
#include "roster/items/EquipItemMgr.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/math/Math.h"
#include "net/packets/ServerRecords.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"

static GDE_ItemSlotType SlotOf(const EquipItem& item) {
    return ProgramItemScript::GetSlotType(item._script->ItemPartsType);
}

// True when the slot is empty in the hero's current preset and the store holds at least one item
// for it that nobody wears.
bool EquipItemMgr::isEquipAbleItem(const Shared<ActorData>& data, GDE_ItemSlotType slotType) const {
    const Shared<ServerDefHeroPreset> preset = data ? data->GetPreset(data->presetSlot) : nullptr;
    const uint64_t* const worn = preset ? ItemIn(*preset, slotType) : nullptr;
    // Null covers a missing hero, a missing preset and a slot without a field in the preset; a
    // value other than 0 means that something is worn there.
    if (worn == nullptr || *worn != 0) return false;
    using enum GDE_ItemSlotType;
    // A twin of the ring on the other hand does not count as a candidate. For other slots this
    // stays null and the twin test drops out.
    const Item otherRing = slotType == Ring1   ? GetEquipItem(data, Ring2)
                           : slotType == Ring2 ? GetEquipItem(data, Ring1)
                                               : nullptr;
    return std::ranges::any_of(GetPartsTypeEquipList(ProgramItemScript::GetPartsType(slotType), false,
                                                     data->actorClass(), 0, false, false),
                               [&](const Item& item) {
                                   return !item->IsOwner() &&
                                          !(otherRing && item->_script->IsTwinOf(*otherRing->_script));
                               });
}

bool EquipItemMgr::HasEmptySlotFor(const Shared<ActorData>& hero, const EquipItem& item) const {
    const GDE_ItemSlotType slot = SlotOf(item);
    // SlotOf names one slot for a parts type, so a ring gets a second try: with Ring1 taken and
    // Ring2 empty, the second call decides.
    return isEquipAbleItem(hero, slot) ||
           (slot == GDE_ItemSlotType::Ring1 && isEquipAbleItem(hero, GDE_ItemSlotType::Ring2));
}

void EquipItemMgr::SetCombatValue(const Item& rewarditem, const Shared<ActorData>& actor, bool,
                                  bool isMaxEquip, bool isMaxDetail) {
    // On a missing item or hero the differences of the previous comparison stay as they were.
    if (!rewarditem || !actor) return;
    const GDE_ItemSlotType slot = SlotOf(*rewarditem);
    LobbyActor_Status before, after;
    before.Init(actor, GetEquipItem(actor, slot), isMaxEquip, false, slot);
    after.Init(actor, rewarditem, isMaxDetail, false, slot);
    // Worn is subtracted from reward, so a positive number favours the reward: 120 against 100
    // gives 20. The conversion to a whole number comes after the subtraction.
    _compareCombatDmg = Math::ToInt(after.GetCombatDamage(0) - before.GetCombatDamage(0));
    _compareCombatArmor = Math::ToInt(after.GetCombatArmor(0) - before.GetCombatArmor(0));
}

bool EquipItemMgr::CompareItem(const Shared<ActorData>& actorData, const Item& rewardItem) {
    if (!actorData || !rewardItem) return false;
    // An empty slot settles it before the combat differences are refreshed.
    if (HasEmptySlotFor(actorData, *rewardItem)) return true;
    SetCombatValue(rewardItem, actorData, false, false, false);
    return rewardItem->_script->CheckActorClassType(actorData->actorClass()) && GetIsGrownUp();
}

bool EquipItemMgr::CompareItem(int32_t actorId, const Item& rewardItem, bool isCommon, Item& comapreItem,
                               Shared<ActorData>& actorData) {
    // Cleared first, so that a true result with a null comapreItem tells the caller that the slot
    // was empty. rewardItem itself must not be null here.
    comapreItem = nullptr;
    actorData = ActorDataMgr::Instance()->FindActorDataByActorID(actorId);
    if (!actorData) return false;
    if (HasEmptySlotFor(actorData, *rewardItem)) return true;
    comapreItem = GetEquipItem(actorData, SlotOf(*rewardItem));
    SetCombatValue(rewardItem, actorData, false, false, false);
    if (!comapreItem) return false;
    if (rewardItem->_script->CheckActorClassType(actorData->actorClass())) return GetIsGrownUp();
    // For a hero whose class does not match, a common item never passes; otherwise a higher grade
    // or a level at least equal is enough. Level 10 against a worn level 10 passes.
    return !isCommon && (comapreItem->_script->ItemGradeType < rewardItem->_script->ItemGradeType ||
                         rewardItem->baseLevel() >= comapreItem->baseLevel());
}

bool EquipItemMgr::IsCompareItem(const Item& rewardItem, bool isCommon, Item& comapreItem,
                                 Shared<ActorData>& actorData) {
    comapreItem = nullptr;
    actorData = nullptr;
    if (!rewardItem) return false;
    const auto suits = [&](int32_t actorId) {
        return CompareItem(actorId, rewardItem, isCommon, comapreItem, actorData);
    };
    // The chain stops at the first hero who suits, so the output parameters describe that hero, or
    // the last one tried when none does.
    if (rewardItem->_script->ItemGradeType == GDE_ItemGradeType::Common)
        return suits(GameDB::ActorID_Mark) || suits(GameDB::ActorID_Lion) || suits(GameDB::ActorID_Scarlet);
    switch (static_cast<GDE_AbilityType>(rewardItem->_info ? rewardItem->_info->primaryAbilityType : 0)) {
        case GDE_AbilityType::AddStr: return suits(GameDB::ActorID_Mark);
        case GDE_AbilityType::AddInt: return suits(GameDB::ActorID_Lion);
        case GDE_AbilityType::AddDex: return suits(GameDB::ActorID_Scarlet);
        default: return false;
    }
}
