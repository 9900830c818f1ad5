#include <algorithm>

#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTriggerSkill.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/util/ExtendUtility.h"
#include "data/GameDB.h"
#include "data/tables/SkillTables.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

// A hit whose attacker and victim both live, with the three parameters of its skill.
struct Hit {
    AttackResultInfo& result;
    Actor& attacker;
    Actor& victim;
    const ActorSkillData& skill;
    float p1, p2, p3;
};

// ---- Healing ----

void Heal(Actor& unit, int32_t amount) {
    unit.actorStatus().AddDamage(HitType::Heal, amount, InfluenceType::None, nullptr);
}

void HealAndScore(const Actor& healer, Actor& healed, int32_t amount) {
    BattleDataMgr::Instance()->score->IncreaseHealScore(healer.battleActorUniqueID(), healer.actorType(),
                                                        healer.GetActorFlag(), healed.battleActorUniqueID(),
                                                        healed.actorType(), healed.GetActorFlag(), amount);
    Heal(healed, amount);
}

void StealLifeFor(const Hit& hit, Actor& healed) {
    const int32_t stolen = GameCalculation::GetLifeSteal_ForSkillResult(hit.result.finalDamage, hit.p1, 0);
    if (stolen < 1) return;
    const ActorLastStat& thief = hit.result.curAttackInfo->attackerInfo;
    BattleDataMgr::Instance()->score->IncreaseStoleScore(thief.actorUniqueID, thief.actorType,
                                                         thief.actorFlag, thief.actorUniqueID,
                                                         thief.actorType, thief.actorFlag, stolen);
    Heal(healed, stolen);
}

int32_t ShareOfHealth(const Actor& unit, float percent) {
    return GameCalculation::GetHealDamageByMaxHP(unit.actorStatus().GetMaxHP(), percent, 0);
}

void Execute_SkillResult_LifeSteal(const Hit& hit) { StealLifeFor(hit, hit.attacker); }

void Execute_SkillResult_LifeStealHealOther(const Hit& hit) {
    const Ref<Actor> weakest = Helper_BattleStage::FindLowestHpMemberOf(&hit.attacker);
    if (Stands(weakest)) StealLifeFor(hit, *weakest);
}

void Execute_SkillResult_HealByMaxHP(const Hit& hit) {
    HealAndScore(hit.attacker, hit.victim, ShareOfHealth(hit.victim, hit.p1));
}

void Execute_SkillResult_LifeStealByMaxHP(const Hit& hit) {
    HealAndScore(hit.attacker, hit.attacker, ShareOfHealth(hit.victim, hit.p1));
}

void Execute_SkillResult_HealByMyMaxHP(const Hit& hit) {
    HealAndScore(hit.attacker, hit.victim, ShareOfHealth(hit.attacker, hit.p1));
}

void Execute_SkillResult_SelfHealByMaxHP(const Hit& hit) {
    if (!Helper_Skill::IsValidHit(hit.result.hitType, true)) return;
    Heal(hit.attacker,
         Math::RoundToInt(static_cast<float>(hit.attacker.actorStatus().GetMaxHP()) * hit.p1 * 0.01f));
}

// ---- Affects ----

// An enemy loses buffs, a friend debuffs.
int32_t Dispel(const Hit& hit) {
    ActorAffect& affects = hit.victim.actorAffect();
    const int32_t count = Math::RoundToInt(hit.p1);
    return Helper_Skill::IsEnemyTargetType(hit.skill.GetTargetType()) ? affects.EraseBuff(count)
                                                                      : affects.EraseDebuff(count);
}

void Execute_SkillResult_Dispell(const Hit& hit) { Dispel(hit); }

void Execute_SkillResult_DispellAll(const Hit& hit) {
    hit.victim.actorAffect().EraseBuffDebuff(Math::RoundToInt(hit.p1));
}

void Execute_SkillResult_DispellNHeal(const Hit& hit) {
    const int32_t removed = Dispel(hit);
    if (removed < 1) return;
    const float maxHP = static_cast<float>(hit.victim.actorStatus().GetMaxHP());
    HealAndScore(hit.victim, hit.victim,
                 Math::RoundToInt(maxHP * (static_cast<float>(removed) * hit.p2) / 100));
}

void EXecute_SkillResult_GoodConditionSteal(const Hit& hit) {
    if (hit.victim.actorAffect().EraseBuff(Math::CeilToInt(hit.p1)) < 1) return;
    const std::vector<StealAffectInfo> loot = hit.victim.actorAffect().DispellAffectList();
    for (const StealAffectInfo& buff : loot) {
        const AttackInfoAffect& stolen = *buff.AttackInfo;
        buff.AttackInfo->StealNReset(&hit.attacker);
        std::vector<int32_t> upgrades;
        for (const DataRef<GDS_SkillAffect>& row : stolen._upgradeAffectScript) upgrades.push_back(row->ID);
        hit.attacker.actorAffect().AddAffect(buff.AttackInfo, false, buff._skilldata, stolen.GetID(),
                                             upgrades, stolen._affectLevel);
    }
}

// Answers how many there were.
int32_t SpendAllStacks(Actor& unit, const Shared<Affect>& affect) {
    const int32_t stacks = affect->stack();
    unit.actorAffect().UseAffectStack(affect, stacks);
    return stacks;
}

void Execute_SkillResult_ConsumeStackAffect(const Hit& hit) {
    const Shared<Affect> spent = hit.victim.actorAffect().GetAffect(Math::RoundToInt(hit.p1));
    const Shared<Affect> fed = hit.victim.actorAffect().GetAffect(hit.skill.GetAffectSkillID1());
    if (!spent || !fed) return;
    fed->IncStack(SpendAllStacks(hit.victim, spent) * Math::RoundToInt(hit.p3));
    hit.victim.actorAbility().Execute_abil_of_affect_ability(fed->attackInfo->attacker(), &hit.victim, fed);
}

// ---- Gauges and skills ----

void Execute_SkillResult_ConsumeStackBreakPower(const Hit& hit) {
    const Shared<Affect> spent = hit.victim.actorAffect().GetAffect(Math::RoundToInt(hit.p1));
    if (!spent) return;
    const float stacks = static_cast<float>(SpendAllStacks(hit.victim, spent));
    if (!hit.victim.actorStatus().IsHasBreakGauge()) return;
    const float damage = GameCalculation::GetSkillDmgForBreakBySRCSB(
        hit.result, &hit.victim, hit.skill.GetDamageType(), hit.skill.GetSkillPower());
    hit.victim.actorStatus().DecBreakTrigger(stacks * hit.p3 * damage * 0.01f);
}

void Execute_SkillResult_ReduceBreak(const Hit& hit) {
    ActorStatus& status = hit.victim.actorStatus();
    status.DecBreakTrigger(hit.p1 * 0.01f * status.GetMaxBreak());
}

void Execute_SkillResult_EnergeRegen(const Hit& hit) { hit.victim.actorStatus().IncreaseEnergy(hit.p1); }

void Execute_SkillResult_GainEnergy(const Hit& hit) {
    if (Helper_Skill::IsValidHit(hit.result.hitType, false))
        hit.attacker.actorSkill().IncreaseSkillEnergy(hit.p1);
}

void Execute_SkillResult_AddSkillCooltime(const Hit& hit) {
    hit.victim.actorSkill().UpdateCoolTime_SkillCost(hit.p1);
}

void Execute_SkillResult_ReduceSkillCooltime(const Hit& hit) {
    ActorSkill& skills = hit.attacker.actorSkill();
    const int32_t skillID = Math::RoundToInt(hit.p3);
    if (skillID == 0) return skills.ReduceActiveTypeSkillCool(hit.p1);
    const Shared<SkillInfo> skill =
        skills.HasSkill().FindSkill(GameDB::Instance()->FindProgramSkill(skillID));
    if (skill && skill->isCool) skill->UpdateCooling(hit.p1);
}

void Execute_SkillResult_UnregisterSkill(const Hit& hit) {
    hit.attacker.actorSkill().UnRegisterSkill(Math::RoundToInt(hit.p1));
}

// ---- Forced movement ----

bool IsResisted(const Hit& hit) {
    const ResistType type = hit.result.ResistType();
    return type == ResistType::ResistBadCondition || type == ResistType::ResistCC ||
           type == ResistType::ImmuneCC;
}

bool IsImmovable(const Hit& hit) {
    return Helper_Skill::IsCC_ForceMove(hit.skill.GetSkillResultType()) &&
           Helper_Actor::HasImmuneForceMove(hit.victim.actorScript());
}

bool BlocksMovement(const Hit& hit) {
    return hit.victim.actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::StruckMovementBlock, nullptr,
                                                        hit.result.isFromPassiveProc);
}

bool BlocksKnockDown(const Hit& hit) {
    return hit.skill.IsKnockBack() &&
           hit.victim.actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::KnockBackDownBlock, nullptr,
                                                        hit.result.isFromPassiveProc);
}

void PrintImmune(const Hit& hit) {
    hit.victim.actorStatus().PrintInfluence(HitType::ImmuneForceMove, 0, InfluenceType::None);
}

bool GivesWayToPush(const Hit& hit) {
    if (IsResisted(hit)) return false;
    if (IsImmovable(hit) || BlocksMovement(hit)) {
        PrintImmune(hit);
        return false;
    }
    return !BlocksKnockDown(hit);
}

void Execute_SkillResult_Pull(const Hit& hit) {
    if (IsResisted(hit)) return;
    if (IsImmovable(hit)) return PrintImmune(hit);
    if (hit.victim.curState == ActorStateType::Revive || BlocksMovement(hit) || BlocksKnockDown(hit)) return;
    Vector3 move;
    if (hit.result.curAttackInfo->isFirstHit)
        hit.victim.actorMove().KnockBack(hit.attacker.position(), -hit.p1, move, false, hit.p3);
}

void Execute_SkillResult_KnockBack(const Hit& hit) {
    Vector3 move;
    if (GivesWayToPush(hit) && hit.result.curAttackInfo->_isLastHit)
        hit.victim.actorMove().KnockBack(hit.attacker.position(), hit.p1, move, false, 0.5f);
}

void Execute_SkillResult_RushKnockBack(const Hit& hit) {
    AttackInfoBase& attack = *hit.result.curAttackInfo;
    if (attack._stopSkillResult) return;
    if (!GivesWayToPush(hit)) {
        hit.victim.actorMove().SetAgentAvoidByImmuneMove();
        attack._stopSkillResult = true;
        attack._stopSkillResultVictim = &hit.victim;
        return;
    }
    const Vector3 from = hit.attacker.position();
    const float gap =
        Vector3::Distance(from, hit.victim.position()) - hit.attacker.GetRadius() - hit.victim.GetRadius();
    const Ref<Actor> aim = hit.attacker.actorSkill().GetCurFirstTarget();
    const Vector3 direction = ((aim ? *aim : hit.victim).position() - from).Normalized();
    hit.victim.actorMove().KnockBack(direction * Math::Clamp(hit.p1 - gap + 1, 0.0f, hit.p1), true, hit.p3);
}

// ---- The field ----

// A place as a skill's text names it: "distance,angle,distance,angle".
struct Spot {
    float distance = 0;
    float angle = 0;

    Vector3 SeenFrom(const Vector3& position, const Quaternion& facing) const {
        return position + (facing * Quaternion::Euler(0, angle, 0)) * Vector3::forward * distance;
    }
};

std::vector<Spot> ParseSpots(std::string_view text) {
    std::vector<float> numbers;
    for (const std::string_view item : Split(text, ','))
        numbers.push_back(ExtendUtility::ParseFloat(item, 0));
    std::vector<Spot> spots;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2) spots.push_back({numbers[i], numbers[i + 1]});
    return spots;
}

void Execute_SkillResult_Summon(const Hit& hit) {
    const std::vector<Spot> spots = ParseSpots(hit.skill.GetStringParam());
    BattleActorData data;
    data.actorID = Math::RoundToInt(hit.p2);
    data.actorLevel = hit.attacker.actorLevel() + Math::RoundToInt(hit.p3);
    data.spawnRot = hit.attacker.actorTransform().GetRotation();
    for (size_t i = 0; std::cmp_less(i, Math::RoundToInt(hit.p1)); ++i) {
        const Spot spot = spots.empty() ? Spot() : spots[i < spots.size() ? i : 0];
        data.spawnPos = spot.SeenFrom(hit.attacker.position(), data.spawnRot);
        const Ref<Actor> summoned =
            BattleStage::CreateActorInField(hit.attacker.battleStage(), hit.attacker.actorType(), data,
                                            ActorFSM_Spawn_Ready::Instance(), ActorFlag::None);
        Helper_Combat::ShowEffect(summoned, hit.skill.GetPassiveProcHitEffect());
    }
}

void Execute_SkillResult_Teleport(const Hit& hit) {
    const std::vector<Spot> spots = ParseSpots(hit.skill.GetStringParam());
    if (spots.empty()) return;
    Helper_Combat::ShowEffect(&hit.attacker, "teleport_before");
    const Spot& spot = spots[RandomizerBattle::Pick(spots.size())];
    Vector3 toVictim = hit.victim.position() - hit.attacker.position();
    toVictim.y = 0;
    hit.attacker.actorMove().SetActorWorldPos(
        spot.SeenFrom(hit.attacker.position(), Quaternion::LookRotation(toVictim)), true);
}

void Execute_SkillResult_ResetTarget(const Hit& hit) {
    const Ref<BattleStage>& stage = hit.attacker.battleStage();
    if (!stage) return;
    for (const Ref<Actor>& opponent : stage->GetTargetActorList(hit.attacker.actorType()))
        if (opponent && opponent->ForceTarget() == &hit.attacker) opponent->SetForceTarget(nullptr);
    if (stage->selectedTarget() == &hit.attacker) stage->setSelectedTarget(nullptr, false, false);
}

void Execute_SkillResult_EventTrigger(const Hit& hit) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    const Ref<BattleTriggerBase> trigger = stage ? stage->GetCurBattleTrigger() : nullptr;
    if (!trigger) return;
    if (const Ref<BattleTriggerSkill> linked = RefCast<BattleTriggerSkill>(trigger->linkedTrigger))
        linked->RunSkillTrigger(Math::RoundToInt(hit.p1));
}

void Execute_SkillResult_Suicide(const Hit& hit) { hit.attacker.actorStatus().SetCurHP(0, false, nullptr); }

void Execute_SkillResult_Kill(const Hit& hit) {
    hit.victim.actorStatus().lastBlow = {hit.attacker.actorID(), hit.skill.GetSkillID()};
    hit.victim.actorStatus().SetCurHP(0, false, &hit.attacker);
}

// A result with two rows does both, in this order. Those without a row are the business of the hit type, the
// damage formula, the rush states or the attacker's own movement, or do nothing.
using Type = GDE_SkillResultType;
constexpr std::pair<Type, void (*)(const Hit&)> handlers[] = {
    {Type::Dispell, Execute_SkillResult_Dispell},
    {Type::DispellAll, Execute_SkillResult_DispellAll},
    {Type::Summon, Execute_SkillResult_Summon},
    {Type::Pull, Execute_SkillResult_Pull},
    {Type::KnockBack, Execute_SkillResult_KnockBack},
    {Type::RushKnockBack, Execute_SkillResult_RushKnockBack},
    {Type::LifeSteal, Execute_SkillResult_LifeSteal},
    {Type::LifeStealHealOther, Execute_SkillResult_LifeStealHealOther},
    {Type::HealByMaxHP, Execute_SkillResult_HealByMaxHP},
    {Type::LifeStealByMaxHP, Execute_SkillResult_LifeStealByMaxHP},
    {Type::DispellNHeal, Execute_SkillResult_DispellNHeal},
    {Type::EnergyRegen, Execute_SkillResult_EnergeRegen},
    {Type::AddSkillCooltime, Execute_SkillResult_AddSkillCooltime},
    {Type::HealByMyMaxHP, Execute_SkillResult_HealByMyMaxHP},
    {Type::GoodConditionSteal, EXecute_SkillResult_GoodConditionSteal},
    {Type::GainEnergy, Execute_SkillResult_GainEnergy},
    {Type::ConsumeStackAffect, Execute_SkillResult_ConsumeStackAffect},
    {Type::ConsumeStackBreakPower, Execute_SkillResult_ConsumeStackBreakPower},
    {Type::ReduceBreak, Execute_SkillResult_ReduceBreak},
    {Type::EventTrigger, Execute_SkillResult_EventTrigger},
    {Type::SelfHealByMaxHP, Execute_SkillResult_SelfHealByMaxHP},
    {Type::ReduceSkillCooltime, Execute_SkillResult_ReduceSkillCooltime},
    {Type::Suicide, Execute_SkillResult_Suicide},
    {Type::Teleport, Execute_SkillResult_Teleport},
    {Type::ResetTarget, Execute_SkillResult_ResetTarget},
    {Type::UnregisterSkill, Execute_SkillResult_UnregisterSkill},
    {Type::TeleportNResetTarget, Execute_SkillResult_ResetTarget},
    {Type::TeleportNResetTarget, Execute_SkillResult_Teleport},
    {Type::UnregisterSkillNSuicide, Execute_SkillResult_UnregisterSkill},
    {Type::UnregisterSkillNSuicide, Execute_SkillResult_Suicide},
    {Type::Kill, Execute_SkillResult_Kill},
};

bool IsResultDue(const AttackResultInfo& result, Type type) {
    const GDE_SkillResultProcType when = result._skilldata->GetSkillResultProcType();
    if (when == GDE_SkillResultProcType::EveryHit) return true;
    if (when == GDE_SkillResultProcType::LastHit) return result._isLastHit;
    if (when == GDE_SkillResultProcType::FirstHit) return result.isFirstHit;
    Log::Error(FormatText("-- skillResultProcType : {0}, skillResult : {1}.", when, type));
    return false;
}

}  // namespace

void AttackProcessor::Execute_SkillResult(AttackResultInfo& _result) {
    if (!_result.IsValidAttacker() || !_result.IsValidVictim() || !_result._skilldata) return;
    const ActorSkillData& skill = *_result._skilldata;
    const Type type = skill.GetSkillResultType();
    if (type == Type::None || !IsResultDue(_result, type)) return;

    const Hit hit{_result,
                  *_result.curAttackInfo->attacker(),
                  *_result.victim,
                  skill,
                  skill.GetSkillParam1(),
                  skill.GetSkillParam2(),
                  skill.GetSkillParam3()};
    for (const auto& [handled, handler] : handlers)
        if (handled == type) handler(hit);
}

void AttackProcessor::Execute_SkillResult_ConsumeEnergy(const AttackResultInfo& _result) {
    if (_result.IsValidAttacker()) _result.curAttackInfo->attacker()->actorSkill().SetSkillEnergy(0);
}

void AttackProcessor::Execute_SkillResult_PrevDmgPercent(const AttackResultInfo& _result) {
    if (!_result.IsValidAttacker() || !_result.IsValidVictim() || !_result._skilldata) return;
    const float dealt = static_cast<float>(_result.finalDamage + _result._finalAddDmg);
    _result.victim->actorStatus().AddDamage(
        _result.hitType, Math::RoundToInt(dealt * _result._skilldata->GetSkillParam1() * 0.01f),
        InfluenceType::None, _result.curAttackInfo->attacker());
}
