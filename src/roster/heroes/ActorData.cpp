/*
 * Keeps one hero: identity, level, talents and equipment presets, with events that tell listeners
 * of changes. Server data fills the talent list and the preset maps. When equipment changes, the
 * preset is written first, then EquipItemMgr moves the item, then the talent preset is applied
 * again and the event raised. Such a change can reach two more heroes: the one who wore the item
 * before gives it up, and the one named as heir takes over the item that was replaced.
 */
#include "roster/heroes/ActorData.h"

#include <algorithm>

#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/MissionMgr.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItem.h"
#include "ui/Localized.h"

namespace {

// An empty place holds 0, so a serial of 0 would match it. Callers rule that out first.
bool HoldsRune(const ServerDefHeroTalentPreset& preset, uint64_t serial) {
    return preset.runeidx1 == serial || preset.runeidx2 == serial || preset.runeidx4 == serial;
}

// A ring may be on the other finger.
void TakeOut(ServerDefHeroPreset& preset, GDE_ItemSlotType slot, uint64_t itemidx) {
    const bool isRing = slot == GDE_ItemSlotType::Ring1 || slot == GDE_ItemSlotType::Ring2;
    // For a slot that is no ring both entries are the same; the second pass then finds the place
    // already cleared and changes nothing.
    for (const GDE_ItemSlotType from :
         {isRing ? GDE_ItemSlotType::Ring1 : slot, isRing ? GDE_ItemSlotType::Ring2 : slot}) {
        uint64_t* const place = ItemIn(preset, from);
        if (place != nullptr && *place == itemidx) *place = 0;
    }
}

// Default items stand in for an empty helmet or chest.
bool HasDefaultItem(GDE_ItemSlotType slot) {
    return slot == GDE_ItemSlotType::Helmet || slot == GDE_ItemSlotType::Chest;
}

// A missing key gives a default value, which is an empty pointer for the preset maps. Unlike the
// index operator this adds no entry, so it also works on a const map.
template <class Map, class Key> typename Map::mapped_type Find(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

}  // namespace

ActorData::ActorData() = default;
ActorData::~ActorData() = default;

bool ActorData::Init(uint64_t serial_id, int32_t actor_id, int32_t exp,
                     const std::vector<uint64_t>& equip_serial_ids, bool _is_lock_slot,
                     int32_t _leader_Skill_Id) {
    ClearTeamSlotIndex();
    _actorSerialID = serial_id;
    _actorScript = GameDB::Instance()->FindActor(actor_id);
    if (!_actorScript) {
        // After this failure actorID, actorClass and actorName still answer, with 0, None and an
        // empty string.
        Log::Error("unknown actor_id=" + std::to_string(actor_id));
        return false;
    }

    // Experience above the limit is cut down to it: with a limit of 5000, 6200 is stored as 5000.
    // The earlier value starts out equal to the current one, so a comparison finds no gain yet.
    _actorExp = _beforeExp = std::min(_actorLimitExp, exp);
    _beforeMinExp = _actorMinExp;
    _beforeMaxExp = _actorMaxExp;
    _leaderSkill = _leader_Skill_Id;
    IsLockActor = _is_lock_slot;
    // Serials passed in are only reported. What the hero wears comes from the presets.
    if (!equip_serial_ids.empty()) Log::Error("--tavi : deleted this adding item codes.");
    return true;
}

void ActorData::Clear() {
    _actorSerialID = 0;
    _actorScript = nullptr;
    _actorLimitExp = _beforeExp = _beforeLevel = _beforeMinExp = _beforeMaxExp = 0;
    _leaderSkill = 0;
    _combatPower = 0;
    IsLockActor = false;
    ClearSkills();
}

// ---- Who it is ----

int32_t ActorData::actorID() const { return _actorScript ? _actorScript->ID : 0; }

GDE_ActorClassType ActorData::actorClass() const {
    return _actorScript ? _actorScript->ActorClassType : GDE_ActorClassType::None;
}

const std::string& ActorData::actorName() const {
    // The name is returned by reference, so the empty one has to outlive the call.
    static const std::string none;
    return _actorScript ? _actorScript->InName : none;
}

std::string ActorData::actorLocalizedName() const { return Localized(actorName()); }

// Takes a tenth of the id: 12340 gives 1234, and a hero without a row gives 0.
int32_t ActorData::actorBundleID() const { return Math::ToInt(static_cast<float>(actorID()) * 0.1f); }

std::string ActorData::GetTalnentypeName(GDE_SkillTalentType type) const {
    // The key is built from the unlocalized name, an underscore and the text of the type, so each
    // hero has its own names for its talent types.
    return Localized(actorName() + "_" + EnumText(type));
}

bool ActorData::LobbyLookEqual(const Hero& that) const {
    // Presets and worn items play no part here: a hero that only changed its gear still counts as
    // equal.
    return that && that->_actorSerialID == _actorSerialID && that->_actorScript == _actorScript &&
           that->_actorLevel == _actorLevel && that->_leaderSkill == _leaderSkill;
}

// Unlike SetLeaderSkill, this stores a leader skill of 0 as well and raises no event, so whoever
// calls it has to see to the display.
void ActorData::ChangeActorGrade(const DataRef<GDS_Actor>& new_actor_script, int32_t _leader_skill) {
    if (!new_actor_script) return;
    _actorScript = new_actor_script;
    _leaderSkill = _leader_skill;
}

// ---- Level, talent points, leader skill ----

void ActorData::SetActorLevel(int32_t value) {
    if (value == _actorLevel) return;
    // The new level is stored before the event is raised, so a listener that asks the hero gets
    // the same value as the one passed to it.
    const int32_t before = std::exchange(_actorLevel, value);
    eventChangedLevel.Raise(Self(), before, value);
}

// Keeps the current values for a later comparison. It has to run before a change; run afterwards,
// it would make old and new the same.
void ActorData::SetBeforData() {
    _beforeLevel = _actorLevel;
    _beforeExp = _actorExp;
    _beforeMinExp = _actorMinExp;
    _beforeMaxExp = _actorMaxExp;
    _before_talent_point = _talent_point;
}

void ActorData::SetTalent_point(int32_t value) {
    if (value == _talent_point) return;
    // Going from 3 to 5 points raises the event with 3 and 5. The 3 is kept until the next change
    // or the next SetBeforData.
    _before_talent_point = std::exchange(_talent_point, value);
    eventChangedTalentPoint.Raise(Self(), _before_talent_point, value);
}

void ActorData::SetLeaderSkill(int32_t value) {
    // A 0 changes nothing, so a leader skill can be replaced here but not removed.
    if (value == 0) return;
    _leaderSkill = value;
    eventChangedLeaderSkill.Raise();
}

// ---- Talents ----

void ActorData::SetTalent_unlock_type(GDE_SkillTalentType value) {
    if (value == _talent_unlock_type) return;
    _talent_unlock_type = value;
    eventChangedUnlockTalent.Raise(Self(), value);
}

Shared<ActorTalentData> ActorData::GetTalentData(int32_t talentID) const {
    for (const Shared<ActorTalentData>& talent : _actor_talent_list)
        if (talent->_script->ID == talentID) return talent;
    return {};
}

int32_t ActorData::GetTalentLevel(GDE_SkillTalentType type) const {
    if (type == GDE_SkillTalentType::Basic || !IsUnlockTalent(type)) return 0;
    int32_t level = 0;
    // Starting talents come with the unlocking and are not counted as points spent. With a
    // starting talent at 1 and two others at 3 and 2, the result is 5.
    for (const Shared<ActorTalentData>& talent : _actor_talent_list)
        if (talent->_script->SkillTalentType == type && !talent->_script->IsStartingSkill)
            level += talent->_level;
    return level;
}

int32_t ActorData::GetTalentTotalLevel() const {
    return GetTalentLevel(GDE_SkillTalentType::Spec1) + GetTalentLevel(GDE_SkillTalentType::Spec2) +
           GetTalentLevel(GDE_SkillTalentType::Spec3);
}

void ActorData::AddTalent(int32_t talentID, int32_t level) {
    // The first entry for a talent wins: adding it again leaves its level as it was.
    if (GetTalentData(talentID)) return;
    // An id without a table row is dropped. The loops over the list rely on this, since they read
    // the row of a talent without a check.
    if (const DataRef<GDS_Actor_Talent> row = GameDB::Instance()->FindActorTalent(talentID))
        _actor_talent_list.push_back(MakeShared<ActorTalentData>(row, level));
}

void ActorData::LoadTalentFromServer(const ServerList<ServerDefHeroTalent>& _talent_list, bool isServer) {
    _actor_talent_list.clear();
    // The starting talents of the unlocked types go in first, at level 1. A record in the list for
    // one of them is then passed over by AddTalent, and that level stands.
    if (isServer) {
        for (const GDE_SkillTalentType type : {GDE_SkillTalentType::Basic, GDE_SkillTalentType::Spec1,
                                               GDE_SkillTalentType::Spec2, GDE_SkillTalentType::Spec3})
            if (IsUnlockTalent(type)) UpdateUnlockDefaultTalentList(type);
    }
    if (_talent_list) {
        for (const Shared<ServerDefHeroTalent>& talent : *_talent_list) {
            // Unlike other records, one without the short form would lose its values.
            if (talent->i != 0) talent->Convert();
            AddTalent(talent->id, talent->level);
        }
    }
    // Raised once for the whole load, and also when no list came, because the old talents are gone
    // by then.
    eventChangeTalentSkill.Raise(Self());
}

void ActorData::UpdateUnlockDefaultTalentList(GDE_SkillTalentType type) {
    const auto talents = GameDB::Instance()->GetActorClassTalentsByType(actorClass(), type);
    if (!talents) return;
    for (const DataRef<GDS_Actor_Talent>& talent : *talents)
        if (talent->IsStartingSkill) AddTalent(talent->ID, 1);
}

// ---- Teams ----

int32_t ActorData::SlotIndex() const {
    const Shared<TeamMgr> teams = TeamMgr::Instance();
    return teams->GetSlotIndex(teams->GetCurTeamIndex(), _actorSerialID);
}

bool ActorData::IsTeamMember(int32_t _team_index) const {
    // A place in a team counts from 0, so only a negative index means that the hero is not in it.
    return TeamMgr::Instance()->GetSlotIndex(_team_index, _actorSerialID) >= 0;
}

// Compares the objects themselves, not the serials: another object for the same hero would not
// pass as the leader.
bool ActorData::IsTeamLeader() const { return ActorDataMgr::Instance()->ProfileActorData().Get() == this; }

void ActorData::ClearTeamSlotIndex() {
    if (Log::IsDebugBuild() && isCurBattleTeamMember()) Log::Warning("shall be verified again.");
}

// ---- Stats ----

void ActorData::CalculateStatus(bool includeLeaderSkill) {
    // Made at the first request and then used again; Init sets it up anew for each calculation.
    if (!_lobbyActorStatus) _lobbyActorStatus = MakeShared<LobbyActor_Status>();
    _lobbyActorStatus->Init(_actorScript, _actorSerialID);
    // The skill is that of the team leader, who need not be this hero. It stays empty when it is
    // not wanted or no leader is found, and is handed on even so.
    Skill leaderSkill;
    if (includeLeaderSkill) {
        if (const Hero leader = ActorDataMgr::Instance()->FindActor(TeamMgr::Instance()->GetLeader()))
            leaderSkill = leader->GetLeaderSkill();
    }
    _lobbyActorStatus->ApplyLeaderSkill(leaderSkill);
}

int32_t ActorData::GetMaxHP(bool includeLeaderSkill) {
    // The status is worked out again at each call, so the result follows the present state of the
    // hero, but this costs more than reading a field.
    CalculateStatus(includeLeaderSkill);
    return Math::RoundToInt(_lobbyActorStatus->GetMaxHP());
}

int32_t ActorData::GetMaxResource(bool includeLeaderSkill) {
    CalculateStatus(includeLeaderSkill);
    return Math::RoundToInt(_lobbyActorStatus->GetMaxResource());
}

// ---- Presets ----

void ActorData::LoadPresetFromServer(int32_t presetslot, const Shared<ServerDefHeroPreset>& preset) {
    // The record is shared, not copied: later changes of equipment are written into this same
    // object. A missing record leaves the old preset in place.
    if (preset) _presetDic[presetslot] = preset;
}

Shared<ServerDefHeroPreset> ActorData::GetPreset(int32_t slot) const { return Find(_presetDic, slot); }

std::vector<int32_t> ActorData::GetPresetSlots() const {
    std::vector<int32_t> slots;
    for (const auto& [slot, preset] : _presetDic) slots.push_back(slot);
    return slots;
}

void ActorData::LoadTalentPresetFromServer(GDE_SkillTalentType talenttype,
                                           const Shared<ServerDefHeroTalentPreset>& preset) {
    if (!preset) return;
    // Converted before it enters the map, so whoever looks a talent preset up there finds it
    // converted.
    preset->Convert();
    _presetTalentDic[talenttype] = preset;
}

Shared<ServerDefHeroTalentPreset> ActorData::GetTalentPreset(GDE_SkillTalentType talenttype) const {
    return Find(_presetTalentDic, talenttype);
}

void ActorData::ChangePresetSlot(int32_t slot) {
    const Shared<ServerDefHeroPreset> preset = GetPreset(slot);
    if (!preset) return;
    // The slot is switched before the items are reset and the lobby is refreshed, so that anything
    // they ask of the hero is answered from the new preset. An unknown slot has already returned
    // and leaves the old one in use.
    presetSlot = slot;
    EquipItemMgr::Instance()->ResetActorEquipItems(_actorSerialID, preset);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->RefresLobbyActor(Self());
}

bool ActorData::IsShowHelmet() const {
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetSlot);
    // The field says that the helmet is hidden, so 0 means shown. Without a preset it is shown as
    // well.
    return !preset || preset->helmetoff == 0;
}

void ActorData::SetShowHelmet(int32_t _presetslot, bool show) {
    const Shared<ServerDefHeroPreset> preset = GetPreset(_presetslot);
    if (!preset) return;
    preset->helmetoff = show ? 0 : 1;
    // The helmet stays the same item, but its look changes, so listeners get the event for
    // equipment, with 0 as the item before.
    eventChangeEquipItem.Raise(Self(), _presetslot, preset->helmet, 0);
}

bool ActorData::IsEquipedItem(uint64_t itemSerial) const {
    // Empty places hold 0, and without this check a serial of 0 would count as worn.
    if (itemSerial == 0) return false;
    // Looks through all presets of both kinds, not only those in use.
    return std::ranges::any_of(_presetDic,
                               [&](const auto& entry) { return HoldsItem(*entry.second, itemSerial); }) ||
           std::ranges::any_of(_presetTalentDic,
                               [&](const auto& entry) { return HoldsRune(*entry.second, itemSerial); });
}

bool ActorData::IsEquipedItemCurPreset(uint64_t itemSerial) const {
    // Without a current equipment preset the answer is false for runes as well, although they are
    // kept in the talent preset.
    if (itemSerial == 0 || !GetPreset(presetSlot)) return false;
    if (IsEquipedItemPreset(itemSerial, presetSlot)) return true;
    const Shared<ServerDefHeroTalentPreset> talentPreset = GetTalentPreset(talent_type);
    return talentPreset && HoldsRune(*talentPreset, itemSerial);
}

bool ActorData::IsEquipedItemCurPreset(GDE_ItemSlotType slotType) const {
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetSlot);
    // The pointer is null when there is no preset or when ItemIn has no place for this slot; both
    // count as nothing worn.
    const uint64_t* item = preset ? ItemIn(*preset, slotType) : nullptr;
    return item != nullptr && *item != 0;
}

bool ActorData::IsEquipedItemPreset(uint64_t itemSerial, int32_t presetNum) const {
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetNum);
    return itemSerial != 0 && preset && HoldsItem(*preset, itemSerial);
}

// ---- Changes of equipment ----

void ActorData::UpdatePresetEquipItemFromServer(int32_t presetslot, GDE_ItemSlotType slottype,
                                                uint64_t itemidx, uint64_t preitemidx, int32_t newheroidx) {
    const Shared<EquipItemMgr> store = EquipItemMgr::Instance();
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetslot);
    const Shared<EquipItem> item = store->GetEquipItem(itemidx);
    // An item that the store does not know is turned away before anything is written. A serial of
    // 0 is allowed and means that the place becomes empty.
    if (!preset || (itemidx != 0 && !item)) return;

    // Has to be read before Equip below gives the item a new owner. It decides whether this is an
    // exchange and who must give the item up.
    const uint64_t previousWearer = item ? item->GetOwner() : 0;
    if (uint64_t* place = ItemIn(*preset, slottype)) *place = itemidx;

    // The old item may go to another hero, into the place that the new one had there.
    const Hero heir = ActorDataMgr::Instance()->FindActor(SerialOf(newheroidx));
    // It is an exchange when the heir is the one who wore the new item: this hero takes ring X
    // from another, who gets ring Y in return.
    const bool isExchange = heir && item && previousWearer == heir->_actorSerialID;
    // Read before Equip moves the item. If X sat on the second finger of the other hero and goes
    // to the first finger here, Y still belongs on the second finger there.
    const GDE_ItemSlotType heirSlot = isExchange ? item->_slotType() : slottype;
    // When this hero is its own heir, the old item stays with it, so it is neither taken off nor
    // passed on. With no heir it is taken off and goes to nobody.
    const Shared<EquipItem> previous = heir.Get() != this ? store->GetEquipItem(preitemidx) : nullptr;
    if (previous) {
        store->UnEquip(previous, GDE_ItemSlotType::None);
        // The old item leaves this hero, so its other presets must not go on naming it.
        if (slottype != GDE_ItemSlotType::Weapon) TakeFromOtherPresets(presetslot, slottype, preitemidx);
    }

    // With an item it is put on; with none, a helmet or chest place gets its default, and other
    // places stay empty.
    if (item) {
        store->Equip(_actorSerialID, item, slottype);
        MissionMgr::Instance()->OnEquipItem();
    } else if (HasDefaultItem(slottype)) {
        store->EquipDefaultItem(_actorSerialID, slottype);
    }
    // Applied again for the same talent type once the items have moved, and before listeners hear
    // of the change.
    ChangeTalentPreset(talent_type);
    eventChangeEquipItem.Raise(Self(), presetslot, itemidx, preitemidx);

    // If this hero wore the item already, it has only moved between its own places, and nobody has
    // to give it up.
    if (previousWearer != _actorSerialID) {
        if (const Hero other = ActorDataMgr::Instance()->FindActor(previousWearer))
            other->UpdateOtherActorEquipItem(slottype, itemidx);
    }
    // This comes last because the heir may still have named the new item in that place. The step
    // above has cleared it; otherwise TakeOverEquipItem would find it there and take it off this
    // hero, who has just put it on.
    if (previous && heir) heir->TakeOverEquipItem(heirSlot, previous);
}

void ActorData::TakeOverEquipItem(GDE_ItemSlotType slottype, const Shared<EquipItem>& item) {
    // Only the preset that the heir uses now receives the item.
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetSlot);
    uint64_t* const place = preset ? ItemIn(*preset, slottype) : nullptr;
    if (place == nullptr) return;
    const Shared<EquipItemMgr> store = EquipItemMgr::Instance();
    // The place is written first and its old serial kept. If it held 41 and gets 57, then 41 is
    // taken off, 57 put on, and the event carries 57 and 41 in that order.
    const uint64_t before = std::exchange(*place, item->_serialID);
    store->UnEquip(store->GetEquipItem(before), GDE_ItemSlotType::None);
    store->Equip(_actorSerialID, item, slottype);
    ChangeTalentPreset(talent_type);
    eventChangeEquipItem.Raise(Self(), presetSlot, item->_serialID, before);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->RefresLobbyActor(Self());
}

// Weapons may stay: every preset keeps its own.
void ActorData::TakeFromOtherPresets(int32_t presetslot, GDE_ItemSlotType slottype, uint64_t itemidx) {
    // The preset being changed is left out, as its place has been written already.
    for (const auto& [slot, preset] : _presetDic)
        if (slot != presetslot) TakeOut(*preset, slottype, itemidx);
}

void ActorData::UpdateOtherActorEquipItem(GDE_ItemSlotType slottype, uint64_t itemidx) {
    for (const auto& [slot, preset] : _presetDic) {
        // The item now belongs to another hero, so it leaves every preset here, weapons included,
        // unlike in TakeFromOtherPresets.
        TakeOut(*preset, slottype, itemidx);
        if (HasDefaultItem(slottype)) EquipItemMgr::Instance()->EquipDefaultItem(_actorSerialID, slottype);
    }
    ChangeTalentPreset(talent_type);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->RefresLobbyActor(Self());
}

void ActorData::UnEquipPresets(int32_t presetslot, const Shared<EquipItem>& item) {
    const Shared<ServerDefHeroPreset> preset = GetPreset(presetslot);
    if (!preset) return;

    bool isWorn = false;
    // Goes through all places without stopping at the first match. The weapon is passed over, so
    // it stays in the preset even if it is this item.
    for (const PresetField& field : presetFields) {
        if (field.slot == GDE_ItemSlotType::Weapon || preset.Get()->*field.item != item->_serialID) continue;
        preset.Get()->*field.item = 0;
        isWorn = true;
    }
    // If the item was in none of these places, the store, the listeners and the lobby are left
    // alone.
    if (!isWorn) return;

    EquipItemMgr::Instance()->UnEquip(item, GDE_ItemSlotType::None);
    ChangeTalentPreset(talent_type);
    // The new item is 0 and the old one the serial just removed, which tells listeners that the
    // place was emptied.
    eventChangeEquipItem.Raise(Self(), presetslot, 0, item->_serialID);
    if (const Ref<Lobby>& lobby = LobbyMgr::Instance()->curLobby()) lobby->ResetLocalRot(Self());
}
