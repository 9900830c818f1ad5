/*
 * Computes the stats of a hero, or of a battle actor, by gathering abilities into _totalAbility
 * and deriving the maximum HP from them. Begin sets the row, level and basic stats; talents,
 * equipment with its jewels and passive skills are then added, and UpdateMaxHP comes last because
 * it reads the totals. An item can be tried on by passing it as the candidate, which WornWith puts
 * among the worn ones. A leader skill is applied afterwards and can be exchanged without a new
 * calculation.
 */
#include "roster/heroes/LobbyActor_Status.h"

#include <algorithm>

#include "battle/actor/Helper_Actor.h"
#include "battle/flow/BattleActorData.h"
#include "battle/states/skills/ActorAI.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "lobby/heroes/LobbyActor.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"

void LobbyActor_Status::Init(const DataRef<GDS_Actor>& actorscript, uint64_t actorSerial) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(actorSerial);
    // Only logged: the calculation goes on with the row alone, at level 1.
    if (!hero) Log::Error(FormatText("-no actordata : {0}", actorSerial));
    Calculate(actorscript, hero, nullptr, false, GDE_ItemSlotType::None);
    // Called for its side effect of storing _maxResource.
    GetMaxResource();
}

void LobbyActor_Status::Init(const LobbyActor& owner, const Shared<EquipItem>& item, bool isMax, bool,
                             GDE_ItemSlotType slotType) {
    Calculate(owner.actorScript, ActorDataMgr::Instance()->FindActor(owner.actorSerial), item, isMax,
              slotType);
}

void LobbyActor_Status::Init(const Shared<ActorData>& owner, const Shared<EquipItem>& item, bool isMax, bool,
                             GDE_ItemSlotType slotType) {
    Calculate(owner->actorScript(), owner, item, isMax, slotType);
}

// A battle actor brings no hero data, so talents and equipment play no part; only its row, its
// level and its passive skills count.
void LobbyActor_Status::Init(const BattleActorData& owner) {
    const Shared<GameDB> db = GameDB::Instance();
    Begin(db->FindActor(owner.actorID), owner.actorLevel, nullptr);
    const DataRef<DataRows<ProgramSkillScript>> skills = db->GetActorSkills(owner.GetAIGroupID());
    const DataRef<DataRows<GDS_Actor_AI>> rules = db->GetActorAIs(owner.GetAIGroupID());
    if (skills && rules) {
        for (const DataRef<ProgramSkillScript>& skill : *skills) {
            // A skill counts only if some AI rule names it as its action and fits the actor's AI
            // level. Several such rules still add it once.
            const auto usesIt = [&](const DataRef<GDS_Actor_AI>& rule) {
                return rule->AIActionParam == skill->ID && ActorAIElem::FitsLevel(*rule, owner._aiLevel);
            };
            if (std::ranges::any_of(*rules, usesIt)) AddPassiveSkill(MakeShared<ActorSkillData>(skill, 1));
        }
    }
    UpdateMaxHP();
}

void LobbyActor_Status::Begin(const DataRef<GDS_Actor>& row, int32_t level, const Shared<ActorData>& hero) {
    _actorScript = row;
    _level = level;
    // Held weakly, so this status does not keep the hero alive; WornWith has to lock it.
    _actordata = hero.Std();
    Helper_Actor::SetDefaultStat(basicStat, level, row);
    _totalAbility.Apply(row, level);
}

void LobbyActor_Status::Calculate(const DataRef<GDS_Actor>& row, const Shared<ActorData>& hero,
                                  const Shared<EquipItem>& candidate, bool isMax, GDE_ItemSlotType slotType) {
    Begin(row, hero ? hero->actorLevel() : 1, hero);
    if (hero) {
        _totalAbility.AddActorTalentAbils(hero->actor_talent_list());
        // Needs Begin to have stored the hero. The same list serves the abilities and the
        // equipment skills, so both see the candidate.
        const std::vector<Shared<EquipItem>> worn = WornWith(candidate, slotType);
        for (const Shared<EquipItem>& item : worn) {
            // isMax applies to the candidate alone; the other items count as they are.
            _totalAbility.AddItemAbility(item, isMax && item == candidate);
            _totalAbility.AddItemJewelAbility(item);
        }
        // Those of the equipment go with it.
        for (const Shared<ActorSkillData>& skill : hero->hasSkills())
            if (skill->script()->SkillOrientType != GDE_SkillOrientType::Equip &&
                skill->script()->SkillOrientType != GDE_SkillOrientType::Set)
                AddPassiveSkill(skill);
        // Derived from the list rather than from the hero's skills, so a candidate brings its own
        // skills and the item it replaces loses its effect.
        for (const DataRef<ProgramSkillScript>& row : ActorData::GetEquipmentSkills(worn))
            AddPassiveSkill(MakeShared<ActorSkillData>(row, 1));
    }
    UpdateMaxHP();
}

std::vector<Shared<EquipItem>> LobbyActor_Status::WornWith(const Shared<EquipItem>& candidate,
                                                           GDE_ItemSlotType slotType) const {
    const Shared<ActorData> hero = _actordata.lock();
    if (!hero) return {};
    std::vector<Shared<EquipItem>> items =
        EquipItemMgr::Instance()->GetSlotEquipItems(hero->actorSerialID(), hero->presetSlot);
    if (!candidate) return items;
    const GDE_ItemPartsType part = candidate->_script->ItemPartsType;
    // Rings are told apart by slot, since more than one can be worn: a candidate for one ring slot
    // leaves the ring in the other alone. Any other item replaces the one of the same part.
    const auto givesWay = [&](const Shared<EquipItem>& worn) {
        return part == GDE_ItemPartsType::Ring ? worn->_slotType() == slotType
                                               : worn->_script->ItemPartsType == part;
    };
    // The candidate takes over the place of the old item, or is added if nothing gives way. An
    // item already worn there replaces itself and is not counted twice.
    if (std::ranges::any_of(items, givesWay))
        std::ranges::replace_if(items, givesWay, candidate);
    else
        items.push_back(candidate);
    return items;
}

void LobbyActor_Status::AddPassiveSkill(const Shared<ActorSkillData>& skill) {
    // Leader skills enter through ApplyLeaderSkill under a source of their own, and an upgrade's
    // values already come through the getters of the skill it upgrades.
    if (skill->GetSkillType() != GDE_SkillType::Leader && skill->GetSkillType() != GDE_SkillType::Upgrade)
        _totalAbility.ApplyPassiveSkillAbility(skill);
}

// Subtracts the abilities of the item's jewels and leaves those of the item itself. The item must
// have been part of the last calculation, or the totals lose something they never had. Without a
// hero the list is empty and nothing changes.
void LobbyActor_Status::UnEquipJewel(const Shared<EquipItem>& item, GDE_ItemSlotType slotType) {
    for (const Shared<EquipItem>& worn : WornWith(item, slotType)) {
        if (worn != item) continue;
        for (const auto& [type, value] : TotalAbility::JewelAbilities(*item))
            _totalAbility.DecreaseAbility(AbilityFromType::EquipItemJewel, type, value);
    }
}

void LobbyActor_Status::ApplyLeaderSkill(const DataRef<ProgramSkillScript>& script) {
    // A missing row becomes an empty skill, which just removes the current leader's abilities.
    ApplyLeaderSkill(script ? MakeShared<ActorSkillData>(script, 1) : Shared<ActorSkillData>());
}

void LobbyActor_Status::ApplyLeaderSkill(const Shared<ActorSkillData>& skilldata) {
    // Released first, so that a second call replaces the former leader skill instead of adding to
    // it.
    _totalAbility.ReleaseAbilityFrom(AbilityFromType::LeaderSkill);
    if (!skilldata) return;
    std::vector<Ability> abilities;
    AbilityFinder::FindPassiveAbility(skilldata, abilities);
    for (const auto& [type, value] : abilities)
        _totalAbility.IncreaseAbility(AbilityFromType::LeaderSkill, type, value);
    UpdateMaxHP();
}

bool LobbyActor_Status::UpdateMaxHP() {
    // A stored result: it follows changes in the totals only when this runs again.
    _maxHP = GameCalculation::GetMaxHP(basicStat, abil());
    return false;
}

float LobbyActor_Status::GetMaxResource() {
    // Computed anew on each call and rounded before it is returned, so 99.6 gives 100.
    _maxResource = Math::RoundToInt(GameCalculation::GetMaxSkillEnergy(_actorScript, _level, abil()));
    return static_cast<float>(_maxResource);
}

// Gives the whole stat as it now stands, not the part that an ability of this type adds; hence
// AddHit and RatioHit share a result. The value argument matters only for CombatDamage and
// CombatArmor, and types not listed give 0.
float LobbyActor_Status::GetPreviewAbility(PreviewAbilType type, float value) {
    using enum PreviewAbilType;
    switch (type) {
        case AddStr: return GetStrength();
        case AddDex: return GetDex();
        case AddInt: return GetInt();
        case AddVit: return GetVitality();
        case AddAtk: return GetAttackPower();
        case AddHit:
        case RatioHit: return GetHit();
        case AddAvd:
        case RatioAvd: return GetAvoid();
        case AddPdef:
        case RatioPDmgReduction: return GetPhysicalDamageRate();
        case AddMdef:
        case RatioMDmgReduction: return GetMagicalDamageRate();
        case RatioCritRate: return GetCriticalRate();
        case RatioCritDmg: return GetCriticalDamageRate();
        case RatioHP: return GetMaxHP();
        case RatioHaste: return GetHasteRate();
        case RatioResourceReduction: return GetResource();
        case RatioCooltimeReduction: return GetCoolRate();
        case RatioTenacityReduction: return GetTenacity();
        case CombatDamage: return GetCombatDamage(value);
        case CombatArmor: return GetCombatArmor(value);
        case SkillResource: return GetMaxResource();
        default: return 0;
    }
}
