#include "battle/combat/affects/ActorAffect.h"

#include <algorithm>
#include <ranges>

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

using Condition = GDE_ConditionType;

bool MayBeDispelled(const Shared<Affect>& affect) {
    return Helper_Affect::IsDispellableAffect(affect) && !affect->IsCannotDispell();
}

bool CountsHits(const Affect& shield) {
    return shield.attackInfo->GetAffectConditionType() == Condition::Shield_All_HitCount;
}

int32_t ShieldAmount(const AttackInfoAffect& info, int32_t maxHP) {
    const float power = info.GetSkillPower();
    const float param = info.GetAffectConditionParam();
    const ActorLastStat& caster = info.attackerInfo;
    switch (info.GetAffectConditionType()) {
        case Condition::Shield_All: return Math::ToInt(static_cast<float>(maxHP) * power);
        case Condition::Shield_All_Stack:
            return Math::ToInt(static_cast<float>(maxHP) * power *
                               (static_cast<float>(info._usedAffectStack) * param * 0.01f + 1));
        case Condition::Shield_All_HitCount: return Math::RoundToInt(param);
        default:
            return GameCalculation::GetFinalShield(
                GameCalculation::Atk(caster.basicStat._script, caster.basicStat._level, caster.abil()), power,
                0);
    }
}

std::optional<DiminishingCC> DiminishingOf(const GDS_Actor& row) {
    if (row.ImmuneStun == GDE_SkillImmuneType::Diminishing) return DiminishingCC{GDE_AffectType::CC_Stun};
    if (row.ImmuneControl == GDE_SkillImmuneType::Diminishing)
        return DiminishingCC{GDE_AffectType::CC_Control};
    if (row.ImmuneTaunt == GDE_SkillImmuneType::Diminishing) return DiminishingCC{GDE_AffectType::CC_Taunt};
    return std::nullopt;
}

template <class Affects, class Test> Shared<Affect> FirstAlive(const Affects& affects, const Test& fits) {
    for (const Shared<Affect>& affect : affects)
        if (fits(*affect->attackInfo) && affect->IsAlive()) return affect;
    return nullptr;
}

}  // namespace

ActorAffect::ActorAffect(Actor& owner) : ActorHandle(owner, ActorHandleType::Affect) {}

ActorAffect::~ActorAffect() = default;

void ActorAffect::Destory() { _affectList.clear(); }

bool ActorAffect::Init() {
    _conditionCounter.fill(0);
    _shieldAffect = nullptr;
    _pause = false;
    Listen(BattleHandle::eventFinishBattle, Bind<&ActorAffect::OnFinishBattle>(this));
    Listen(_owner.eventHandle().eventChangedPause, Bind<&ActorAffect::OnChangedPause>(this));
    if (_owner.battleStage())
        Listen(_owner.battleStage()->eventDieActor, Bind<&ActorAffect::OnDeadActor>(this));
    ratioMultiplyAniSpeed = 1;
    _diminishingCC = DiminishingOf(*_owner.actorScript());
    return true;
}

void ActorAffect::Release() {
    ActorHandle::Release();
    // A unit can leave alive, and a follow-up would then start on it and meet its next life.
    for (const Shared<Affect>& affect : _affectList) affect->DropTriggerAffect();
    RemoveAffectAll();
    ReleaseEndedAffects();
    _dispellAffectList.clear();
    _diminishingCC.reset();
}

void ActorAffect::Update(float dt) {
    if (!_affectList.empty() && !_owner.isDie() && _owner.IsPlaying()) {
        TickAffects(dt);
        QueueNewest(0, [](const Shared<Affect>& affect) { return !affect->IsAlive(); });
        ExecuteRemoveQueue();
    }
    ReleaseEndedAffects();
}

void ActorAffect::TickAffects(float dt) {
    _tempAffectList = _affectList;
    for (const Shared<Affect>& affect : std::views::reverse(_tempAffectList)) {
        Log::Guarded("the tick of an affect", [&] { affect->Update(dt); });
        if (_owner.isDie()) break;
    }
    _tempAffectList.clear();
}

void ActorAffect::ReleaseEndedAffects() {
    for (const Shared<Affect>& affect : _endedAffectList) affect->Release();
    _endedAffectList.clear();
}

void ActorAffect::OnChangedPause(bool pause) {
    if (std::exchange(_pause, pause) == pause) return;
    for (const Shared<Affect>& affect : std::views::reverse(_affectList)) affect->SetPause(pause);
}

void ActorAffect::OnDeadActor(const Ref<Actor>& dead) {
    if (dead == &_owner) RemoveAffectAll();
}

void ActorAffect::OnFinishBattle(BattleFinishType, bool) { RemoveAffectAll(); }

void ActorAffect::Add_RemoveQueue(Shared<Affect> affect) {
    if (std::ranges::count(_affectList, affect) == 0 ||
        std::ranges::count(_reserveRemoveAffectList, affect) > 0)
        return;
    const Shared<AttackInfoAffect> info = affect->attackInfo;
    const Condition condition = info->GetAffectConditionType();
    _reserveRemoveAffectList.push_back(affect);
    affect->SetReservedRemove();

    if (affect->abil) _owner.actorAbility().Undo_abil_of_affect_ability(std::exchange(affect->abil, nullptr));
    if (affect == _shieldAffect) {
        SetShieldEnergy(0);
        _shieldAffect = nullptr;
    }
    if (condition == Condition::Buff_Immortal) _owner._bReservedDie = true;
    if (condition == Condition::CC_Taunt) _owner.SetTauntTarget(nullptr);
    if (HasConditionByConditionType(condition)) --_conditionCounter[static_cast<size_t>(condition)];
    _owner.actorModel().RemoveMaterialEffect_Affect(condition);
    _owner.eventHandle().OnChangedSkillAffect(info, affect->SerialID, false);

    if (affect->_triggerAffect && _owner.IsValidActor(true, true))
        AddAffect(std::exchange(affect->_triggerAffect, nullptr), false);
    _owner.actorSkill().CheckSkillState();
}

void ActorAffect::ExecuteRemoveQueue() {
    for (const Shared<Affect>& affect : _reserveRemoveAffectList) {
        if (affect->IsAlive()) continue;
        std::erase(_affectList, affect);
        _endedAffectList.push_back(affect);
    }
    _reserveRemoveAffectList.clear();
}

void ActorAffect::RemoveAffectAll() {
    try {
        QueueNewest(0, [](const Shared<Affect>&) { return true; });
        ExecuteRemoveQueue();
    } catch (const std::exception& error) {
        Log::DebugWarning(error.what());
    }
}

// From the newest to the oldest, all of them without a limit. Removing one may add its follow-up behind them, or
// kill the unit and empty the list.
template <class Test> int32_t ActorAffect::QueueNewest(int32_t limit, const Test& isTaken) {
    int32_t taken = 0;
    for (size_t i = _affectList.size(); i-- > 0 && (limit <= 0 || taken < limit);) {
        if (i >= _affectList.size() || !isTaken(_affectList[i])) continue;
        Add_RemoveQueue(_affectList[i]);
        ++taken;
    }
    return taken;
}

int32_t ActorAffect::EraseBuffDebuff(int32_t tryNum) {
    const auto isCandidate = [](const Shared<Affect>& affect) {
        return MayBeDispelled(affect) && affect->IsAlive();
    };
    if (tryNum == 0) return QueueNewest(0, isCandidate);

    std::vector<Shared<Affect>> candidates;
    std::ranges::copy_if(_affectList, std::back_inserter(candidates), isCandidate);
    int32_t taken = 0;
    for (; taken < tryNum && !candidates.empty(); ++taken) {
        const auto picked = candidates.begin() + RandomizerBattle::Pick(candidates.size());
        Add_RemoveQueue(*picked);
        candidates.erase(picked);
    }
    return taken;
}

int32_t ActorAffect::EraseBuff(int32_t tryRemoveCount) {
    _dispellAffectList.clear();
    return QueueNewest(tryRemoveCount, [this](const Shared<Affect>& affect) {
        if (!MayBeDispelled(affect) || !Helper_Affect::IsBuffAffect(affect)) return false;
        _dispellAffectList.emplace_back().SetInfo(affect->attackInfo);
        return true;
    });
}

int32_t ActorAffect::EraseDebuff(int32_t tryRemoveCount) {
    return QueueNewest(tryRemoveCount, [](const Shared<Affect>& affect) {
        return MayBeDispelled(affect) && !Helper_Affect::IsBuffAffect(affect);
    });
}

void ActorAffect::EraseSleep() {
    if (!HasConditionByConditionType(Condition::CC_Sleep)) return;
    QueueNewest(0, [](const Shared<Affect>& affect) {
        return Helper_Affect::IsSameConditionOf(affect, Condition::CC_Sleep);
    });
}

// Makes room for a new affect: takes off those of its condition that would end sooner. True when one lasts longer.
bool ActorAffect::HasSameConditionTypeAffect(GDE_AffectType type, Condition condition, float duration) {
    if (Helper_Affect::IsShieldAffect(type)) {
        Add_RemoveQueue(_shieldAffect);
        return false;
    }
    bool isOutlasted = false;
    QueueNewest(0, [&](const Shared<Affect>& old) {
        if (!Helper_Affect::IsSameConditionOf(old, condition) || !old->IsAlive() ||
            old->attackInfo->IsSeperate())
            return false;
        if (duration >= old->remainDurationTime()) return true;
        isOutlasted = true;
        return false;
    });
    return isOutlasted;
}

void ActorAffect::UseAffectStack(const Shared<Affect>& affect, int32_t stack) {
    if (!affect) return;
    affect->SetStack(affect->stack() - stack);
    if (affect->stack() < 1) affect->SetReservedRemove();
}

void ActorAffect::ConsumeCountWithAttack(const Skill& skilldata, int32_t curFireSkillCount) {
    const bool isSkill = skilldata && skilldata->GetSkillType() != GDE_SkillType::Attack;
    for (const Shared<Affect>& affect : _affectList) {
        if (!affect->IsAlive()) continue;
        affect->ConsumeCount(GDE_AffectCountType::UseAttack, curFireSkillCount);
        if (isSkill) affect->ConsumeCount(GDE_AffectCountType::UseSkillAttack, curFireSkillCount);
    }
}

void ActorAffect::ConsumeCount(GDE_AffectCountType countType) {
    for (const Shared<Affect>& affect : _affectList)
        if (affect->IsAlive()) affect->ConsumeCount(countType, Helper_Skill::GetCurFiredSkillInstID());
}

// What is left of the old shield goes into the new one, if both count the same thing: health, or hits.
void ActorAffect::RefreshShield(const Shared<Affect>& affect) {
    int32_t carried = 0;
    // The shield that goes may have another as its follow-up.
    while (_shieldAffect && _shieldAffect != affect) {
        if (CountsHits(*_shieldAffect) == CountsHits(*affect)) carried += ShieldEnergy();
        Add_RemoveQueue(_shieldAffect);
    }
    if (!CanTakeAffects()) return;
    _shieldAffect = affect;
    affect->shield_max =
        carried + ShieldEnergy() + ShieldAmount(*affect->attackInfo, _owner.actorStatus().GetMaxHP());
    SetShieldEnergy(affect->shield_max);
}

int32_t ActorAffect::ShieldEnergy() const { return _shieldAffect ? _shieldAffect->shield_energy : 0; }

void ActorAffect::SetShieldEnergy(int32_t energy) {
    energy = std::max(energy, 0);
    if (!_shieldAffect || _shieldAffect->shield_energy == energy) return;
    _shieldAffect->shield_energy = energy;
    _owner.eventHandle().OnChangedShieldEnergy(energy, _shieldAffect->GetMaxShield(), IsShieldAbsolute());
}

int32_t ActorAffect::PhysicalShiledEnergy() const {
    const Condition kind = ShieldCondition();
    return Helper_Affect::IsAllShield(kind) || Helper_Affect::IsPhysicalShield(kind) ? ShieldEnergy() : 0;
}

int32_t ActorAffect::MagicalShiledEnergy() const {
    const Condition kind = ShieldCondition();
    return Helper_Affect::IsAllShield(kind) || Helper_Affect::IsMagicalShield(kind) ? ShieldEnergy() : 0;
}

int32_t ActorAffect::AllHitShield() const {
    return ShieldCondition() == Condition::Shield_All_HitCount ? ShieldEnergy() : 0;
}

bool ActorAffect::HasAbsoluteAllShield() const {
    const Condition kind = ShieldCondition();
    return Helper_Affect::IsDamageImmune(kind) || (Helper_Affect::IsAllShield(kind) && IsShieldAbsolute());
}

bool ActorAffect::HasAbsolutePhysicalShield() const {
    const Condition kind = ShieldCondition();
    return (Helper_Affect::IsAllShield(kind) || Helper_Affect::IsPhysicalShield(kind)) && IsShieldAbsolute();
}

bool ActorAffect::HasAbsoluteMagicalShield() const {
    const Condition kind = ShieldCondition();
    return (Helper_Affect::IsAllShield(kind) || Helper_Affect::IsMagicalShield(kind)) && IsShieldAbsolute();
}

Condition ActorAffect::ShieldCondition() const {
    return _shieldAffect ? _shieldAffect->attackInfo->GetAffectConditionType() : Condition::None;
}

bool ActorAffect::IsShieldAbsolute() const {
    const AttackInfoAffect& info = *_shieldAffect->attackInfo;
    return Helper_Affect::IsAbsoluteShield(info.GetAffectType(), info.GetAffectConditionParam());
}

bool ActorAffect::HasConditionByConditionType(Condition condition) const {
    return condition > Condition::None && condition < Condition::End &&
           _conditionCounter[static_cast<size_t>(condition)] > 0;
}

bool ActorAffect::HasMesCondition() const {
    return std::ranges::any_of(Helper_Affect::mesmerizing, [this](Condition condition) {
        return HasConditionByConditionType(condition);
    });
}

bool ActorAffect::HasDontMoveCondition() const {
    return HasMesCondition() || HasConditionByConditionType(Condition::CC_Root);
}

bool ActorAffect::HasDontSkillCondition() const {
    return HasMesCondition() || HasConditionByConditionType(Condition::CC_Silence);
}

bool ActorAffect::HasDontEnergyChargingTime() const {
    return std::ranges::any_of(Helper_Affect::mesmerizing, [this](Condition condition) {
        return condition != Condition::CC_KnockDown && HasConditionByConditionType(condition);
    });
}

bool ActorAffect::IsResistDmg() const {
    return HasConditionByConditionType(Condition::Buff_Immortal) ||
           HasConditionByConditionType(Condition::Buff_ImmuneAll) || _owner._bReservedDie;
}

Ref<Actor> ActorAffect::GetTauntTarget() const {
    return HasConditionByConditionType(Condition::CC_Taunt) ? _owner.tauntTarget() : nullptr;
}

bool ActorAffect::HasCC() const {
    return FirstAlive(_affectList, [](const AttackInfoAffect& info) { return info.IsAffectCCtype(); }) !=
           nullptr;
}

Shared<Affect> ActorAffect::GetBuffProtect() const {
    const Shared<Affect> protection = FindAffect_ByConditionType(Condition::Buff_Protect);
    if (!protection) return nullptr;
    const ActorLastStat& protector = protection->attackInfo->attackerInfo;
    return protector.owner != &_owner && protector.IsValidActor(true, true) ? protection : nullptr;
}

Shared<Affect> ActorAffect::GetAffect(int32_t affectID) const {
    return FirstAlive(_affectList, [&](const AttackInfoAffect& info) { return info.GetID() == affectID; });
}

Shared<Affect> ActorAffect::GetAffect(const AttackInfoAffect& info) const {
    return FirstAlive(std::views::reverse(_affectList),
                      [&](const AttackInfoAffect& other) { return other.GetID() == info.GetID(); });
}

Shared<Affect> ActorAffect::FindAffect_ByConditionType(Condition condition) const {
    return FirstAlive(_affectList, [&](const AttackInfoAffect& info) {
        return info.GetAffectConditionType() == condition;
    });
}

int32_t ActorAffect::GetNumAffectOf(Condition condition) const {
    return static_cast<int32_t>(std::ranges::count_if(_affectList, [&](const Shared<Affect>& affect) {
        return Helper_Affect::IsSameConditionOf(affect, condition);
    }));
}

int32_t ActorAffect::GetNumBadCondtion() const {
    return static_cast<int32_t>(std::ranges::count_if(_affectList, [](const Shared<Affect>& affect) {
        return Helper_Affect::IsBadCondition(affect->attackInfo->GetAffectType());
    }));
}
