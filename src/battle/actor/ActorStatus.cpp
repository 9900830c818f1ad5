#include "battle/actor/ActorStatus.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorInfluence.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/ExceptionHandler.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "meta/missions/MissionMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "story/tutorial/TutorialMgr.h"

bool ActorStatus::Init() {
    Listen(_owner.eventHandle().eventChangedActorType, Bind<&ActorStatus::OnChangedActorType>(this));
    Listen(_owner.eventHandle().eventChangedAbility, Bind<&ActorStatus::OnChangedAbility>(this));
    _phase = 1;
    InitBreakTrigger();
    return true;
}

void ActorStatus::Update(float _delta_time) {
    if (IsHasBreakGauge() && _owner.IsPlaying() && !_owner.isPause()) UpdateBreak(_delta_time);
    if (_owner.IsDontEnergyChargingTime()) return;
    const float gain = GameCalculation::GetEnergyRegen_Tick(&_owner) * _delta_time;
    if (gain > 0) IncreaseEnergy(gain);
}

// ---- Health ----

void ActorStatus::InitDefaultStat(int32_t level, const DataRef<GDS_Actor>& row) {
    _phase = 1;
    death_count = 0;
    reviveHpRegenPercent = 0;
    lastBlow = {};
    _curHP = _maxHP = 1;  // alive, as a new unit is, until its totals are built
    Helper_Actor::SetDefaultStat(basicStat, level, row);
}

void ActorStatus::InitDefaultStatus(int32_t defaultHP) {
    UpdateMaxHP();
    const int32_t hp = Math::Clamp(defaultHP < 1 ? _maxHP : defaultHP, 1, _maxHP);
    if (std::exchange(_curHP, hp) != hp) TellHP(true);
    InitBreakTrigger();
}

bool ActorStatus::UpdateMaxHP() {
    const int32_t maxHP = GameCalculation::GetMaxHP(basicStat, abil());
    if (maxHP == _maxHP) return false;
    if (_maxHP >= 1 && _maxHP < maxHP)
        _curHP = Math::RoundToInt(static_cast<double>(maxHP) * _curHP / _maxHP);
    _maxHP = maxHP;
    _curHP = std::min(_curHP, _maxHP);
    TellHP(false);
    return true;
}

void ActorStatus::OnChangedAbility(const Ref<Actor>&, GDE_AbilityType type, float, float) {
    if (type == GDE_AbilityType::AddVit || type == GDE_AbilityType::RatioHP) UpdateMaxHP();
}

float ActorStatus::GetCurHPRatio() const { return _maxHP < 1 ? 0 : static_cast<float>(_curHP) / _maxHP; }

void ActorStatus::TellHP(bool applyImmediately) {
    _owner.eventHandle().OnChangedHP(_curHP, _maxHP, applyImmediately);
}

void ActorStatus::AddDamage(HitType hitType, int32_t amount, InfluenceType influenceType,
                            const Ref<Actor>& attacker) {
    if (!_owner.IsPlaying()) return;
    const int64_t change = hitType == HitType::Heal ? amount : -int64_t{amount};
    int32_t hp = static_cast<int32_t>(std::clamp<int64_t>(_curHP + change, 0, INT32_MAX));
    if (hp == 0 && _owner.isPlayerType() && TutorialMgr::Instance()->IsPlayingFirstTutorial()) {
        hp = _curHP;
        amount = 0;
    }
    hp = std::max(hp, std::min(_curHP, _owner.battleStage()->GetLeastHP(_owner)));
    PrintInfluence(hitType, amount, influenceType);
    SetCurHP(hp, false, attacker);
}

void ActorStatus::SetCurHP(int32_t value, bool applyImmediately, const Ref<Actor>& attacker) {
    if (_owner.isDie() || _owner.curState == ActorStateType::Revive) return;
    const int32_t hp = Math::Clamp(value, 0, _maxHP);
    if (std::exchange(_curHP, hp) != hp) {
        if (hp == 0) OnOutOfHealth(attacker);
        TellHP(applyImmediately);
    }
    if (!_owner.IsZombie()) return;
    Log::Error(FormatText("[zombie] to kill 2. actorType='{0}' actorName='{1}' curHp='{2}' finalHP='{3}'",
                          EnumName(_owner.actorType()), _owner.GetObject()->name, _curHP, hp));
    _owner.ChangeState(ActorFSM_Die::Instance());
}

void ActorStatus::OnOutOfHealth(const Ref<Actor>& attacker) {
    const auto isImmortal = [this] {
        return _owner.actorAffect().HasConditionByConditionType(GDE_ConditionType::Buff_Immortal);
    };
    if (isImmortal()) return;
    if (death_count == 0) FireDeathPassives(attacker);  // which may save it, or end it already
    if (isImmortal() || _owner.isDie() || TryRevivePassive()) return;

    const DataRef<GDS_Actor>& row = _owner.actorScript();
    if (attacker && attacker->isPlayerType() && row)
        MissionMgr::Instance()->OnTrophyKill(_owner.actorID(), row->ActorClassType);
    _owner.ChangeState(ActorFSM_Die::Instance());
}

// Its own, then those of its friends.
void ActorStatus::FireDeathPassives(const Ref<Actor>& attacker) {
    _owner.actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::Death, attacker);
    if (!_owner.battleStage()) return;

    const bool isTotem = _owner.actorScript()->ActorClassType == GDE_ActorClassType::Totem;
    const auto trigger = isTotem ? GDE_PassiveProcType::DeathTotem : GDE_PassiveProcType::DeathFriend;
    for (const Ref<Actor>& mate : BattleStage::Actors(_owner.battleStage()->GetActorList(_owner.actorType())))
        if (mate && mate != &_owner && mate->actorStatus().GetCurHP() >= 1)
            mate->actorSkill().FirePassiveProcSkill(trigger, attacker);
}

bool ActorStatus::TryRevivePassive() {
    const Shared<SkillInfo> skill = _owner.actorSkill().RevivePassiveProc();
    if (!skill || death_count != 0 || !skill->IsActivated) return false;
    skill->UseSkill();
    reviveHpRegenPercent = skill->_equipSkillData->GetSkillParam1() * 0.01f;
    _owner.StartProcess_Revive(true);
    IncreaseDeath();
    return true;
}

void ActorStatus::SetZeroHP() {
    if (_curHP < 1) return;
    _curHP = 0;
    TellHP(false);
}

void ActorStatus::Revive() {
    const int32_t regained = Math::RoundToInt(_maxHP * reviveHpRegenPercent);
    _curHP = Math::Clamp(regained, 0, _maxHP);
    if (_curHP < 1) {
        _curHP = 1;
        const std::string report =
            FormatText("[Revive] maxHP({0}) * regenPercent({1}) = regenHP({2}) finalHP({3})", _maxHP,
                       reviveHpRegenPercent, regained, _curHP);
        Log::Warning(report);
        ExceptionHandler::Instance()->SendLog(report);
    }
    TellHP(false);
}

void ActorStatus::PrintInfluence(HitType hitType, int32_t value, InfluenceType influenceType) {
    if (!DataStorage::GameOption::LoadCombatText() || !_owner.IsStanding()) return;
    if (_owner.actorAffect().HasConditionByConditionType(GDE_ConditionType::Buff_Immortal))
        hitType = HitType::Immortal_struck;
    const Ref<ActorInfluence> text = ResourceMgr::Instance()->LoadActorInfluence(hitType, &_owner);
    if (!text) return;
    text->Init(&_owner, HitInfluence{_owner.actorType(), hitType, influenceType, value}, false);
    _owner.acotrInfluenceContainer()->Init(text);
}

// ---- The break gauge ----

float ActorStatus::GetMaxBreak() const {
    return _owner.actorScript() ? _owner.actorScript()->RatioBreakGauge : 0;
}
float ActorStatus::GetBreakRatio() const { return IsHasBreakGauge() ? _breakTrigger / GetMaxBreak() : 0; }

void ActorStatus::TellBreak() {
    _owner.eventHandle().OnChangedBreak(_preBreakTrigger, _breakTrigger, GetMaxBreak());
}

void ActorStatus::InitBreakTrigger() {
    _breakTrigger = _preBreakTrigger = GetMaxBreak();
    TellBreak();
    _breakRegenTime = 1;
}

void ActorStatus::IncBreakTrigger(float amount) {
    _preBreakTrigger = _breakTrigger;
    _breakRegenTime = 1;
    _breakTrigger = std::min(_breakTrigger + amount, GetMaxBreak());
    TellBreak();
}

void ActorStatus::DecBreakTrigger(float amount) {
    _preBreakTrigger = _breakTrigger;
    if (_breakTrigger > 0 && amount >= _breakTrigger) {
        _breakTrigger = 0;
        FireBreakTrigger();
    } else {
        _breakTrigger -= amount;
    }
    TellBreak();
}

void ActorStatus::FireBreakTrigger() {
    const auto skill = GameDB::Instance()->FindSkill(GameDB::BreakStunSkillID);
    if (IsHasBreakGauge() && skill)
        AttackProcessor::FireSkill_PassiveProc(&_owner, {&_owner}, MakeShared<ActorSkillData>(skill, 1), 0);
}

void ActorStatus::UpdateBreak(float _delta_time) {
    const ActorAffect& affects = _owner.actorAffect();
    if (affects.HasConditionByConditionType(GDE_ConditionType::CC_Break)) {
        // The gauge fills with the break, and is full a little before its end.
        const Shared<Affect> broken = affects.FindAffect_ByConditionType(GDE_ConditionType::CC_Break);
        if (!broken) return;
        const float length = broken->elapsedTime() + broken->remainDurationTime() - 0.3f;
        const float ratio = length > 0 ? std::min(broken->elapsedTime() / length, 1.0f) : 1;
        return IncBreakTrigger(ratio * GetMaxBreak() - _breakTrigger);
    }
    _breakRegenTime -= _delta_time;
    if (_breakRegenTime <= 0)
        IncBreakTrigger((1 + GetAbil(GDE_AbilityType::RatioRegenBreak) / 100) * GetMaxBreak() *
                        _owner.actorScript()->RegenBreakGauge / 100);
}

// ---- Energy ----

bool ActorStatus::IsHasSkillGauge() const {
    return _owner.actorScript() && _owner.actorScript()->MaxResource > 0;
}
void ActorStatus::IncreaseEnergy(float amount) { _owner.actorSkill().IncreaseSkillEnergy(amount); }

void ActorStatus::UseEnergy(float cost) {
    _owner.actorSkill().UseSkillEnergy(std::max(0.0f, cost + GetAbil(GDE_AbilityType::AddSkillCost)));
}

// ---- What follows from the totals ----

float ActorStatus::GetAbil(GDE_AbilityType type) const { return _owner.actorAbility().GetAbil(type); }
const AbilityMap& ActorStatus::abil() const { return _owner.actorAbility().abil(); }
float ActorStatus::GetAllBaseAbil() const { return _owner.actorAbility().GetAllBaseAbil(); }
float ActorStatus::GetAttackPower() const {
    return GameCalculation::Atk(basicStat._script, basicStat._level, abil());
}
float ActorStatus::GetPDefense() const { return GameCalculation::GetPDefense(basicStat, abil()); }

float ActorStatus::GetAttackSpeed() const {
    return _owner.actorScript()->AttackSpeed / (1 + GetAbil(GDE_AbilityType::RatioHaste) / 100);
}

float ActorStatus::GetMoveSpeed() const {
    const float slowed = GetAbil(GDE_AbilityType::RatioMoveSpeedReduction) -
                         GetAbil(GDE_AbilityType::RatioMoveSpeedReductionMinus);
    return _owner.actorScript()->MoveSpeed * (1 - slowed / 100);
}
