/*
 * Turns game events into mission progress: a handler checks its event against the mission's type
 * and parameter, then raises the count or returns false. Ordinary missions go through CountIf or
 * Count as things happen. Trophies are tallied during one battle through CountForTrophy, get their
 * end-of-battle goals from OnTrophyClearBattle, and are judged last by CheckTrophyComplete, so
 * that order has to hold. Missions tied to one hero share a table, which HeroOf searches by
 * mission type.
 */
#include <algorithm>

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "engine/math/Math.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionData.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"

namespace {

// The mission types that belong to one hero.
struct HeroMissions {
    // Bound by reference to the GameDB value, which must have static storage for the table below
    // to be constexpr.
    const int32_t& actorID;
    GDE_MissionType talentLevel[4];  // Basic to Spec3
    GDE_MissionType totalLevel;
    GDE_MissionType styleKill;

    // None for another type.
    GDE_SkillTalentType TalentOf(GDE_MissionType type) const {
        // A type that isn't in the array makes find return its end, so the index is 4 and the
        // answer None. Otherwise the index is added to Basic: LionSpec2TalentLevel sits at index 2
        // and gives the talent two after Basic. This needs the array and GDE_SkillTalentType to
        // keep the same order without gaps.
        const auto index = std::ranges::find(talentLevel, type) - talentLevel;
        return index < 4 ? GDE_SkillTalentType(ToInt(GDE_SkillTalentType::Basic) + index)
                         : GDE_SkillTalentType::None;
    }
    Shared<ActorData> Owned() const { return ActorDataMgr::Instance()->FindActorDataByActorID(actorID); }
};

namespace listed {
using enum GDE_MissionType;
// A new hero mission type has to be entered here, since HeroOf finds a type by this table alone.
constexpr HeroMissions heroMissions[] = {
    {GameDB::ActorID_Mark,
     {MarkBasicTalentLevel, MarkSpec1TalentLevel, MarkSpec2TalentLevel, MarkSpec3TalentLevel},
     MarkTotalTalentLevel,
     MarkStyleKill},
    {GameDB::ActorID_Lion,
     {LionBasicTalentLevel, LionSpec1TalentLevel, LionSpec2TalentLevel, LionSpec3TalentLevel},
     LionTotalTalentLevel,
     LionStyleKill},
    {GameDB::ActorID_Scarlet,
     {ScarletBasicTalentLevel, ScarletSpec1TalentLevel, ScarletSpec2TalentLevel, ScarletSpec3TalentLevel},
     ScarletTotalTalentLevel,
     ScarletStyleKill},
};
}  // namespace listed
using listed::heroMissions;

// The pointer leads into the static table, so it stays valid and is not owned by the caller. A
// type that belongs to no hero gives null.
const HeroMissions* HeroOf(GDE_MissionType type) {
    for (const HeroMissions& hero : heroMissions)
        if (hero.TalentOf(type) != GDE_SkillTalentType::None || type == hero.totalLevel ||
            type == hero.styleKill)
            return &hero;
    return nullptr;
}

// Whatever is neither a weapon nor an armor type is treated as asking for an accessory. Callers
// must therefore narrow the type down to the craft or collect types first.
bool IsAskedPart(GDE_MissionType type, GDE_ItemPartsType part) {
    using enum GDE_MissionType;
    if (type == CraftWeapon || type == CollectWeapon) return part == GDE_ItemPartsType::Weapon;
    if (type == CraftArmor || type == CollectArmor) return ProgramItemScript::IsArmor(part);
    return ProgramItemScript::IsAccessory(part);
}

// Rounded to a whole percent before it is compared with a limit: a ratio of 0.504 becomes 50 and
// still meets a limit of at most 50.
int32_t HealthPercent(Actor& hero) { return Math::RoundToInt(hero.actorStatus().GetCurHPRatio() * 100); }

template <class Test> bool AllStandWith(const std::vector<Ref<Actor>>& players, Test health) {
    // all_of is true for an empty list, so with no players the answer rests on IsAllAlive alone. A
    // null or invalid hero fails the whole team.
    return TeamMgr::Instance()->IsAllAlive(players) &&
           std::ranges::all_of(players, [&](const Ref<Actor>& hero) {
               return hero && hero->IsValidActor(true, true) && health(HealthPercent(*hero));
           });
}

}  // namespace

// The shared gate for ordinary missions: nothing is added for a failed match, for an amount of
// zero or less, or once the mission is not in progress. True means that the count was raised.
bool MissionData::CountIf(bool matches, int32_t num) {
    if (!matches || num <= 0 || !IsInProgress()) return false;
    IncreaseCount(num, true, true, false);
    return true;
}

// ---- Battles ----

bool MissionData::OnTryStartBattle(GDE_MapType maptype, int32_t) {
    using enum GDE_MissionType;
    // Trophies are counted by the OnTrophy handlers instead. Without this test a type used by both
    // kinds, such as ClearTimeBelow in OnFinishBattle, could be counted twice for one battle.
    if (IsTrophyMission()) return false;
    switch (GetMissionType()) {
        case Map_Daily_Try: return CountIf(Helper_BattleStage::IsDailyBattleMap(maptype));
        case Map_Tower_Try: return CountIf(maptype == GDE_MapType::Tower);
        case Map_Treasure_Try: return CountIf(maptype == GDE_MapType::KingsTreasure);
        default: return false;
    }
}

bool MissionData::OnFinishBattle(BattleFinishType, GDE_MapType maptype, int32_t mapID, int32_t clearLevel) {
    using enum GDE_MissionType;
    if (IsTrophyMission()) return false;
    switch (GetMissionType()) {
        case Map_Aventure: return CountIf(maptype == GDE_MapType::Adventure);
        case Map_AventureHard: return CountIf(maptype == GDE_MapType::AdventureHard);
        case Map_Daily: return CountIf(Helper_BattleStage::IsDailyBattleMap(maptype));
        case Map_Tower: return CountIf(maptype == GDE_MapType::Tower);
        case Map_Treasure: return CountIf(maptype == GDE_MapType::KingsTreasure);
        case CompleteMap: return CountIf(mapID == GetMissionParam());
        // The rank is fixed at 3 here, while the trophy of the same type compares with its own
        // parameter in OnTrophyClearBattle.
        case GetRankS: return CountIf(clearLevel >= 3);
        case ClearTimeBelow: {
            // The handler gets no play time, so it is read from the current stage. With no stage
            // the mission does not count.
            const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
            return CountIf(stage && stage->totalPlayTime() <= GetMissionParam());
        }
        default: return false;
    }
}

bool MissionData::IsSuccessKillMission(const Shared<MissionData>& data, const DataRef<GDS_Actor>& actorscript,
                                       int32_t attackerActorID, int32_t attackSkillID) {
    using enum GDE_MissionType;
    // This only answers whether a kill fits the mission. It leaves the count alone, so raising it
    // is up to the caller.
    if (!data || !actorscript || !data->IsInProgress()) return false;
    switch (data->GetMissionType()) {
        case Kill:
        case KillAllMonster: return true;
        case KillGrade_Normal: return actorscript->ActorGradeType == GDE_ActorGradeType::Normal;
        case KillGrade_Elite: return actorscript->ActorGradeType == GDE_ActorGradeType::Elite;
        case KillGrade_Boss: return actorscript->ActorGradeType == GDE_ActorGradeType::Boss;
        case KillClass_Fighter: return actorscript->ActorClassType == GDE_ActorClassType::Fighter;
        case KillClass_Archer: return actorscript->ActorClassType == GDE_ActorClassType::Archer;
        case KillClass_Mage: return actorscript->ActorClassType == GDE_ActorClassType::Mage;
        case KillSize_Light: return actorscript->ActorSizeType == GDE_ActorSizeType::Light;
        case KillSize_Medium: return actorscript->ActorSizeType == GDE_ActorSizeType::Medium;
        case KillSize_Heavy: return actorscript->ActorSizeType == GDE_ActorSizeType::Heavy;
        case KillwithActor: return attackerActorID == data->GetMissionParam();
        case KillwithSkill: return attackSkillID == data->GetMissionParam();
        case MarkStyleKill:
        case LionStyleKill:
        case ScarletStyleKill: {
            // HeroOf cannot give null here, because each of these three types is the styleKill of
            // a table entry. A new style-kill case needs its entry as well.
            const HeroMissions& hero = *HeroOf(data->GetMissionType());
            // The hero's data is looked up only if that hero made the kill. Any other attacker
            // leaves it null, and the kill does not fit.
            const Shared<ActorData> owned = attackerActorID == hero.actorID ? hero.Owned() : nullptr;
            // The parameter counts talents from one lower than talent_type does: a talent_type of
            // 2 fits a parameter of 1.
            return owned && ToInt(owned->talent_type) - 1 == data->GetMissionParam();
        }
        default: return false;
    }
}

// ---- Heroes ----

bool MissionData::OnChangeTalentLevel(int32_t actorID, GDE_SkillTalentType talentType,
                                      int32_t curTalentLevel) {
    const HeroMissions* const hero = HeroOf(GetMissionType());
    // The test for None matters because HeroOf also finds the hero for total-level and style-kill
    // missions, for which TalentOf gives None. Without it, an event with talent None would equal
    // that answer and could count such a mission. The level has to reach the parameter, so a goal
    // of 5 accepts 5 or more.
    return CountIf(hero != nullptr && hero->actorID == actorID && talentType != GDE_SkillTalentType::None &&
                   hero->TalentOf(GetMissionType()) == talentType && curTalentLevel >= GetMissionParam());
}

bool MissionData::OnChangeTotalTalentLevel(int32_t actorID, int32_t curTalentLevel) {
    const HeroMissions* const hero = HeroOf(GetMissionType());
    // HeroOf finds the hero for the single-talent and style missions too, so the total-level type
    // is passed to Count explicitly.
    return hero != nullptr && hero->actorID == actorID && curTalentLevel >= GetMissionParam() &&
           Count(hero->totalLevel);
}

// Looks at what the player has already reached, for goals that may have been met before the
// mission was in progress.
bool MissionData::CheckAutoComplete() {
    using enum GDE_MissionType;
    if (!IsInProgress()) return false;
    const GDE_MissionType type = GetMissionType();
    // Rune and map goals are only compared here and the count stays as it is. The hero goals below
    // go through the change handlers, which also raise it.
    if (type == RuneLevelOver) return RuneItemMgr::Instance()->GetHighestLevel() >= GetMissionParam();
    if (type == CompleteMap) return MapDataMgr::Instance()->IsClearedMap(GetMissionParam());

    const HeroMissions* const hero = HeroOf(type);
    const Shared<ActorData> owned = hero != nullptr ? hero->Owned() : nullptr;
    // Covers both a type that belongs to no hero and a hero who is not owned, so the hero pointer
    // can be used from here on.
    if (!owned) return false;
    if (type == hero->totalLevel)
        return OnChangeTotalTalentLevel(hero->actorID, owned->GetTalentTotalLevel());
    const GDE_SkillTalentType talent = hero->TalentOf(type);
    // A style-kill mission gives None: it has no level that could be looked up.
    if (talent == GDE_SkillTalentType::None || talent == GDE_SkillTalentType::Spec3) return false;
    return OnChangeTalentLevel(hero->actorID, talent, owned->GetTalentLevel(talent));
}

// ---- Items and currencies ----

bool MissionData::OnMakeCraft(const Shared<class EquipItem>& item) {
    using enum GDE_MissionType;
    if (!item) return false;
    const GDE_ItemGradeType grade = item->_script->ItemGradeType;
    switch (GetMissionType()) {
        case CraftUncommon: return CountIf(grade == GDE_ItemGradeType::Uncommon);
        case CraftRare: return CountIf(grade == GDE_ItemGradeType::Rare);
        case CraftEpic: return CountIf(grade == GDE_ItemGradeType::Epic);
        case CraftLegendary: return CountIf(grade == GDE_ItemGradeType::Legendary);
        case CraftWeapon:
        case CraftArmor:
        case CraftAccessory: return CountIf(IsAskedPart(GetMissionType(), item->_script->ItemPartsType));
        // Types without a grade or part of their own fall through to here, so a craft of any grade
        // and part is offered as a plain completed craft.
        default: return Count(CraftComplete);
    }
}

bool MissionData::OnCombineCraft(GDE_ItemCraftType crafttype, int32_t num) {
    using enum GDE_MissionType;
    if (crafttype == GDE_ItemCraftType::Jewel) return Count(CombineJewel, num);
    return crafttype == GDE_ItemCraftType::Material && Count(CombineMaterial, num);
}

bool MissionData::OnGainCurrency(GDE_PriceType currency, int32_t addedValue) {
    using enum GDE_MissionType;
    if (currency == GDE_PriceType::Gold) return Count(CollectGold, addedValue);
    return currency == GDE_PriceType::Gem && Count(CollectGem, addedValue);
}

bool MissionData::OnGainEquipItem(const Shared<class EquipItem>& item, int32_t num) {
    using enum GDE_MissionType;
    const GDE_MissionType type = GetMissionType();
    // The three types are tested first because IsAskedPart takes an unknown type for an accessory
    // one. Without that, a kill mission would count each accessory gained.
    return item && (type == CollectWeapon || type == CollectArmor || type == CollectAccessory) &&
           CountIf(IsAskedPart(type, item->_script->ItemPartsType), num);
}

bool MissionData::OnGainMaterialItem(const Shared<MaterialItem>& item, int32_t num) {
    // Other kinds of material are passed over, whatever the amount.
    return item && item->_script->ItemMaterialType == GDE_ItemMaterialType::Craft &&
           Count(GDE_MissionType::CollectCraftMaterial, num);
}

bool MissionData::OnRuneLevel(const Shared<RuneItem>& item) {
    // The rune may be past the goal: with a parameter of 10, a rune that arrives at level 12
    // counts.
    return item && item->_level >= GetMissionParam() && Count(GDE_MissionType::RuneLevelOver);
}

// ---- Trophies ----

bool MissionData::CountForTrophy(bool matches) {
    if (!matches || !IsInProgress()) return false;
    IncreaseCount(1, false, true, false);
    return true;
}

bool MissionData::OnTrophyUseSkill(int32_t, int32_t skillID) {
    using enum GDE_MissionType;
    // UseSkillBelow counts each skill whatever it is, so the skill is looked up only for
    // DontUseUltimate. There an unknown skill adds nothing.
    if (GetMissionType() != DontUseUltimate) return CountForTrophy(GetMissionType() == UseSkillBelow);
    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindSkill(skillID);
    return CountForTrophy(skill && skill->SkillType == GDE_SkillType::Ultimate);
}

bool MissionData::OnTrophyBossUseSkill(int32_t, int32_t) {
    using enum GDE_MissionType;
    // Both types tally in the same way. Whether few or many uses win is decided in IsTrophyWon.
    return CountForTrophy(GetMissionType() == BossUseUltimateUnder ||
                          GetMissionType() == BossUseUltimateOver);
}

bool MissionData::OnTrophyTargetEnterMes(GDE_ConditionType cctype, const DataRef<GDS_Actor>& target) {
    // This tallies failures: a single broken Elemental makes the count 1, and IsTrophyWon then
    // refuses the trophy.
    return CountForTrophy(GetMissionType() == GDE_MissionType::DontBreakElemental &&
                          cctype == GDE_ConditionType::CC_Break && target &&
                          target->ActorClassType == GDE_ActorClassType::Elemental);
}

bool MissionData::OnTrophyKill(int32_t, GDE_ActorClassType classtype) {
    return CountForTrophy(GetMissionType() == GDE_MissionType::DontKillTotem &&
                          classtype == GDE_ActorClassType::Totem);
}

bool MissionData::OnTrophyClearBattle(int32_t playtime, int32_t clearLevel,
                                      const std::vector<Ref<Actor>>& players) {
    using enum GDE_MissionType;
    // The parameter is a time, a rank or a health percent, depending on the type. A goal that is
    // met adds one, which IsTrophyWon looks for afterwards.
    const int32_t limit = GetMissionParam();
    switch (GetMissionType()) {
        case ClearTimeBelow: return CountForTrophy(playtime <= limit);
        case GetRankS: return CountForTrophy(clearLevel >= limit);
        case AllHeroHPOver:
            return CountForTrophy(AllStandWith(players, [=](int32_t hp) { return hp >= limit; }));
        case AllHeroHPUnder:
            return CountForTrophy(AllStandWith(players, [=](int32_t hp) { return hp <= limit; }));
        case AnyHeroHPUnder:
            // One hero is enough, and unlike the two cases above neither IsAllAlive nor
            // IsValidActor is asked. With no players nothing matches.
            return CountForTrophy(std::ranges::any_of(
                players, [=](const Ref<Actor>& hero) { return hero && HealthPercent(*hero) <= limit; }));
        default: return false;
    }
}

// Types that set an upper limit already hold at a count of 0, so the answer means something only
// once the battle is over.
bool MissionData::IsTrophyWon() const {
    switch (GetMissionType()) {
        using enum GDE_MissionType;
        case KillAllMonster: {
            const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
            // The number of monsters in the running stage is the goal. The parameter stands in
            // when there is no stage.
            return _count >= (stage ? stage->GetNumAllMonsters() : GetMissionParam());
        }
        case ClearTimeBelow:
        case GetRankS: return _count >= 1;
        case UseSkillBelow:
        case BossUseUltimateUnder:
        // The limit itself still wins: with a parameter of 5, five uses pass and six fail.
        case DontUseUltimate: return _count <= GetMissionParam();
        case BossUseUltimateOver: return _count >= GetMissionParam();
        case AllHeroHPOver:
        case AllHeroHPUnder:
        // The parameter of these types holds the health limit, so the number needed comes from
        // GetMissionCount.
        case AnyHeroHPUnder: return _count >= GetMissionCount();
        case DontBreakElemental:
        case DontKillTotem: return _count <= 0;
        default: return false;
    }
}

bool MissionData::CheckTrophyComplete() {
    if (!IsInProgress()) return false;
    // Judged before anything is written, since the count it reads is replaced below. A lost trophy
    // goes back to 0, so the next battle does not start with the old tally.
    const bool isWon = IsTrophyWon();
    if (isWon) SetState(MissionState::Complete, false);
    _count = isWon ? GetMissionParam() : 0;
    return isWon;
}
