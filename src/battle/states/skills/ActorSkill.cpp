/*
 * Runs a unit's skills in battle: their costs, cooldowns, energy and passive procs. Init fills the
 * skill, special-skill and target parts and then creates the AI; Update cools skills down and
 * offers Stay procs their chance. A cast enters through StartSkillFire, which pays the affect
 * cost, marks the skill as current and then announces it. Passive procs take their own path
 * through FirePassiveProcSkill and leave the current cast alone. Release puts the object back for
 * its next unit.
 */
#include "battle/states/skills/ActorSkill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/ActorSkillState.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "meta/missions/MissionMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"

// The choice of skills and targets is in ActorSkill_Select.cpp.

ActorSkill::ActorSkill(Actor& owner) : ActorHandle(owner, ActorHandleType::Skill) {}

// The skills are rebuilt before the AI is made. A new ActorAI each time means that rules spent in
// an earlier life count again.
bool ActorSkill::Init() {
    ResetPrologueSkill();
    _globalCoolTime = GameDB::SkillGlobalCooltime;

    Listen(_owner.eventHandle().eventDie, Bind<&ActorSkill::OnDieActor>(this));
    Listen(_owner.eventHandle().eventChangedActorState, Bind<&ActorSkill::OnChangedActorState>(this));
    if (const Ref<BattleStage> stage = _owner.battleStage())
        Listen(stage->eventChangedTeamEnergy, Bind<&ActorSkill::OnChangedTeamEnergy>(this));

    _actorAI = MakeShared<ActorAI>();
    _actorAI->Init(&_owner);

    // Only a player unit with hero data sets up its skill animations here; a unit without it still
    // initialises successfully.
    if (const Ref<ActorModelController> model = _owner.actorModel().modelController();
        model && _owner.isPlayerType())
        if (const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(_owner.actorServerSerial))
            model->InitPlayerSkillAni(hero->hasSkills());
    return true;
}

// Order matters: _specialSkill is given the filled _hasSkill, and the starting energy is a share
// of the maximum set just before it. Cooldown state and AI are left alone.
void ActorSkill::ResetPrologueSkill() {
    _hasSkill.Init(&_owner);
    _specialSkill.Init(&_owner, _hasSkill);
    _skillTarget.Init(&_owner);
    InitMaxSkillEnergy();
    InitSkillEnergy();
}

void ActorSkill::Update(float _delta_time) {
    if (!_owner.IsPlaying()) return;
    UpdateCoolTime_SkillCost(_delta_time);

    const BattleStage& stage = *_owner.battleStage();
    // A unit standing still hands over how long its stay time is overdue, and WaitsFor compares
    // that with each skill. With a stay time of 20 and a play time of 23.5 the value is 3.5: a
    // proc that asks for 3 may fire, one that asks for 5 waits.
    if (!_owner.actorMove().isMoving() &&
        _owner._nextStayProcTime <= static_cast<float>(stage.totalPlayTime()))
        FirePassiveProcSkill(GDE_PassiveProcType::Stay, nullptr, false, false, 0, 0,
                             stage.GetPlayTime() - _owner._nextStayProcTime);
}

void ActorSkill::Release() {
    ActorHandle::Release();
    if (_actorAI) _actorAI->Release();
    // ActorHasSkill::Release keeps its current and able skill, so FinishedSkillFire is still
    // needed afterwards.
    ClearSkills();

    // The next unit on this object must not go on where this one stopped.
    FinishedSkillFire();
    ClearRushKnockBackBlockTarget();
    _ReserveSkill = usingPassiveSkill = nullptr;
    _NextAttackSkillIndex = _prevAttackSkillIndex = _NextActiveSkillIndex = 0;
    // _globalCoolTime needs no reset here, because Init sets it to its full value.
    _isAuto = isGlobalCool = false;
    _owner._nextStayProcTime = 0;
}

void ActorSkill::Destory() {
    ClearSkills();
    _ReserveSkill = nullptr;
}

void ActorSkill::ClearSkills() {
    _hasSkill.Release();
    _specialSkill.Release();
    _skillTarget.Release();
    _AutoReservedMasterSkill = nullptr;
}

// The bonus is read at each call, so a gained or lost ability counts at once.
float ActorSkill::GetMaxSkillEnergy() const {
    return _fMaxSkillEnergy + _owner.actorAbility().GetAbil(GDE_AbilityType::AddMaxResource);
}

// Keeps energy between 0 and the maximum including the bonus: with base 100 and bonus 20, a
// request for 150 gives 120 and one for -5 gives 0. Listeners are told even if the value did not
// change.
void ActorSkill::SetSkillEnergy(float fenergy) {
    const float maximum = GetMaxSkillEnergy();
    _fCurSkillEnergy = Math::Clamp(fenergy, 0.0f, maximum);
    _owner.eventHandle().OnChangedEnergy(_fCurSkillEnergy, maximum);
}

void ActorSkill::InitMaxSkillEnergy() {
    _fMaxSkillEnergy = _owner.actorScript() ? static_cast<float>(_owner.actorScript()->MaxResource) : 0;
}

// A maximum of 200 and a class percentage of 25 start the unit at 50. Without a table row it
// starts at 0, and the event is sent either way.
void ActorSkill::InitSkillEnergy() {
    const DataRef<GDS_Actor>& row = _owner.actorScript();
    _fCurSkillEnergy = row ? GetMaxSkillEnergy() * GetInitSkillEnergyPercent(row->ActorClassType) * 0.01f : 0;
    _owner.eventHandle().OnChangedEnergy(_fCurSkillEnergy, GetMaxSkillEnergy());
}

float ActorSkill::GetInitSkillEnergyPercent(GDE_ActorClassType classtype) {
    const DataRef<GDS_ActorClassDefine> row = GameDB::Instance()->GetActorClassDefine(classtype);
    return row ? static_cast<float>(row->InitSkillResourcePercent) : 0;
}

// False means that the cast did not begin: the affect cost is tested first, before the current
// skill, energy or events are touched.
bool ActorSkill::StartSkillFire(const Skill& skill) {
    if (!skill) {
        Log::DebugError("failed StartSkillFire. skillInfo is null!");
        return false;
    }
    if (!UseAffectAsCost(skill)) return false;
    // Only enemies get their wait until the next normal attack from here.
    if (_owner.actorType() == ActorType::Enemy && Helper_Skill::IsNormalAttack(skill))
        _owner._remainedNextNormalAttack = _owner.actorScript()->AttackSpeed;
    // Comes before the announcement, so listeners to OnFireSkill already find this skill as the
    // current one.
    _hasSkill.StartSkillFire(skill);
    OnStartSkillFire(skill);
    if (skill == _ReserveSkill) {
        // Emptied before the event, so a handler finds the reserve slot free.
        _ReserveSkill = nullptr;
        _owner.eventHandle().OnReserveSkillFire(skill);
    }
    return true;
}

// Checks the affect that a skill requires and takes its stacks if it is consumed. With a minimum
// of 2 and a maximum of 5, a holder with 7 stacks pays 5, one with 3 pays 3, and one with 1 makes
// the cast fail.
bool ActorSkill::UseAffectAsCost(const Skill& skill) {
    // Reset on every path, so the count of an earlier use cannot carry over.
    skill->_usedAffectStack = 0;
    const ActorSkillData& data = *skill->_equipSkillData;
    if (data.GetReqAffectID() == 0) return true;
    // The affect may sit on the current first target instead of the caster; without a target the
    // cost cannot be met.
    const Ref<Actor> holder = data.IsTargetAffect() ? GetCurFirstTarget() : &_owner;
    if (!holder) return false;
    // A minimum below 1 passes without looking for the affect, and no stacks are taken.
    if (data.GetMinAffectStack() < 1) return true;

    const Shared<Affect> affect = holder->actorAffect().GetAffect(data.GetReqAffectID());
    if (!affect || affect->stack() < data.GetMinAffectStack()) return false;
    // An affect that is not consumed only has to be there, and the used count stays 0.
    if (data.IsConsumeReqAffect()) {
        skill->_usedAffectStack = std::min(affect->stack(), data.GetMaxAffectStack());
        holder->actorAffect().UseAffectStack(affect, skill->_usedAffectStack);
    }
    return true;
}

void ActorSkill::OnStartSkillFire(const Skill& skill) {
    const ActorSkillData& data = *skill->_equipSkillData;
    const GDE_SkillType type = data.GetSkillType();
    _owner._skillSoundType = Helper_Effect::GetSoundType(type);
    if (type == GDE_SkillType::Active) IncreaseNextActiveSkillIndex();
    if (type == GDE_SkillType::Active || type == GDE_SkillType::Ultimate) {
        // Starts the shared cooldown that UpdateCoolTime_SkillCost counts down. Casting again
        // while it runs does not restart it.
        isGlobalCool = true;
        if (_owner.isPlayerType())
            MissionMgr::Instance()->OnTrophyUseSkill(_owner.actorID(), data.GetSkillID());
        else if (_owner.isBossActor() && type == GDE_SkillType::Ultimate)
            MissionMgr::Instance()->OnTrophyBossUseSkill(_owner.actorID(), data.GetSkillID());
    }
    _owner.actorStatus().UseEnergy(static_cast<float>(data.GetEnergyCost()));
    // Must come before OnFireSkill, so that listeners find _usedSkillEnergy already filled.
    SetConsumeSkillEnergy(skill);
    _owner.eventHandle().OnFireSkill(&_owner, skill);
}

// A ConsumeEnergy skill spends all the energy there is. The amount is stored on the skill before
// the energy drops to 0, since it could not be read afterwards; for other skills it is 0.
void ActorSkill::SetConsumeSkillEnergy(const Skill& skill) {
    skill->_usedSkillEnergy = 0;
    if (skill->_equipSkillData->GetAddDamageType() != GDE_AddDamageType::ConsumeEnergy) return;
    skill->_usedSkillEnergy = Math::ToInt(_fCurSkillEnergy);
    SetSkillEnergy(0);
}

void ActorSkill::FinishedSkillFire() {
    _hasSkill.FinishedSkillFire();
    _specialSkill.FinishedSkillFire();
    _skillTarget.FinishedSkillFire();
}

// For these kinds one firing is enough: FirePassiveProcSkill shows a block and stops at the first
// skill that fires.
static bool IsBlocking(GDE_PassiveProcType type) {
    using enum GDE_PassiveProcType;
    return type == StruckDamageBlock || type == NormalHitDamageBlock || type == BadConditionBlock ||
           type == StruckNormalHitBlock || type == DmgBlockAbove || type == StruckRangedBlock;
}

// Tells whether the event is one that this proc accepts. A required skill of 0 accepts any skill;
// otherwise the ids must match. SpecificSkillCritical also compares the id with the skill's second
// parameter.
static bool WaitsFor(const ActorSkillData& proc, int32_t specificSkill, float param1) {
    const GDE_PassiveProcType type = proc.GetPassiveProcType();
    if (type == GDE_PassiveProcType::Stay && param1 < proc.GetSkillParam1()) return false;
    if (type == GDE_PassiveProcType::SpecificSkillCritical &&
        specificSkill != TaviUtil::GetCastingInt(proc.GetSkillParam2()))
        return false;
    return proc.GetPassiveProcReqSkill() == 0 || proc.GetPassiveProcReqSkill() == specificSkill;
}

// Fires the matching procs that pass their checks, and returns whether at least one did.
bool ActorSkill::FirePassiveProcSkill(GDE_PassiveProcType passiveProcType, const Ref<Actor>& prevTarget,
                                      bool isFromPassiveProcDamage, bool isFromDot, int32_t SpecificSkill,
                                      int32_t dmg, float param1) {
    // Damage from a proc or from damage over time sets off nothing, which keeps procs from feeding
    // on their own hits.
    if (isFromPassiveProcDamage || isFromDot) return false;
    SkillList candidates;
    // Collected into a list of its own, because a proc may change the unit's skills while the loop
    // runs.
    _hasSkill.FindPassiveProcSkill(passiveProcType, candidates);

    const Ref<Actor> causer = prevTarget;  // may be an entry of a list that a proc refills
    bool hasFired = false;
    for (const Skill& skill : candidates) {
        // What a proc does may set off another unit's, and that one this again.
        if (skill->isFiring || !WaitsFor(*skill->_equipSkillData, SpecificSkill, param1) ||
            !ActorSkillState::CheckPassiveProcState(&_owner, skill, dmg, causer))
            continue;
        FirePassiveProc(skill, causer, dmg);
        if (IsBlocking(passiveProcType)) {
            _owner.actorStatus().PrintInfluence(HitType::Block, 0, InfluenceType::None);
            return true;
        }
        hasFired = true;
    }
    return hasFired;
}

// Uses the skill directly instead of through _hasSkill.StartSkillFire, so a cast in progress stays
// the current one.
void ActorSkill::FirePassiveProc(const Skill& skill, const Ref<Actor>& prevTarget, int32_t dmg) {
    // The assignment yields a reference to the flag itself, which the destructor clears on every
    // way out. Left set, the flag would keep this proc from ever firing again.
    const struct Firing {
        bool& isFiring;
        ~Firing() { isFiring = false; }
    } firing{skill->isFiring = true};

    skill->UseSkill();
    UseAffectAsCost(skill);
    usingPassiveSkill = skill;

    const SkillData& data = skill->_equipSkillData;
    // Range counts only when targets have to be searched for, not for the unit itself or the
    // previous target.
    const bool checkRange = data->GetTargetType() != GDE_TargetType::None &&
                            data->GetTargetType() != GDE_TargetType::Self &&
                            data->GetTargetPriorityType() != GDE_TargetPriorityType::PrevTarget;
    // Only logs the missing range; the proc still goes ahead.
    if (checkRange && data->GetSkillRange() < 0.0001f)
        Log::Error(FormatText("-PassiveProc : {0}  need skill range . cur : {1}", data->GetSkillID(),
                              data->GetSkillRange()));
    // Fills the target list that the attack below reads. It is cleared at the end, so the targets
    // do not linger into the next proc.
    _skillTarget.FindPassiveProcTargets(data, prevTarget, checkRange);
    AttackProcessor::FireSkill_PassiveProc(&_owner, ActorRefs(_skillTarget.PassiveProcTargetList()), data,
                                           static_cast<float>(dmg));
    if (!_owner.isPlayerType() && _actorAI) _actorAI->PrintPassiveProcAlarmMsg(data->GetSkillID());
    _skillTarget.ClearPassiveProcTargetList();
}

// Holds units of another actor type only, each at most once.
void ActorSkill::AddRushKnockBackBlockTarget(const Ref<Actor>& _target) {
    if (_target && _target->actorType() != _owner.actorType() && !ExistBlockRushKnockBack(_target))
        _rush_knockback_block_targets.push_back(_target);
}

bool ActorSkill::ExistBlockRushKnockBack(const Ref<Actor>& _target) const {
    return _target && std::ranges::count(_rush_knockback_block_targets, _target) > 0;
}

void ActorSkill::RemoveRushKnockBackBlockTarget(const Ref<Actor>& _target) {
    std::erase(_rush_knockback_block_targets, _target);
}

// The owner's death drops the whole list, another unit's death just its own entry, so the list
// keeps no unit whose death was announced.
void ActorSkill::OnDieActor(const Ref<Actor>& deadActor) {
    if (deadActor == &_owner)
        ClearRushKnockBackBlockTarget();
    else
        RemoveRushKnockBackBlockTarget(deadActor);
}

void ActorSkill::UpdateCoolTime_SkillCost(float elapsedtime) {
    // When the time runs out it goes straight back to the full value, so a cast only has to set
    // isGlobalCool to start the next countdown.
    if (isGlobalCool) {
        _globalCoolTime -= elapsedtime;
        if (_globalCoolTime <= 0) {
            isGlobalCool = false;
            _globalCoolTime = GameDB::SkillGlobalCooltime;
        }
    }
    for (const Skill& skill : GetSkillList(GDE_SkillType::Auto)) skill->UpdateCooling(elapsedtime);
    // Only these two types also check their cost and take part in the global cooldown.
    for (const GDE_SkillType type : {GDE_SkillType::Active, GDE_SkillType::Ultimate}) {
        for (const Skill& skill : GetSkillList(type)) {
            skill->UpdateCooling(elapsedtime);
            skill->CheckSkillCost(elapsedtime);
            skill->UpdateGlobalCooling(_globalCoolTime);
        }
    }
    for (const Skill& skill : GetSkillList(GDE_SkillType::PassiveProc)) skill->UpdateCooling(elapsedtime);
}

static constexpr GDE_SkillType castTypes[] = {GDE_SkillType::Auto, GDE_SkillType::Active,
                                              GDE_SkillType::Ultimate};

// Passes the reduction as if that much time had gone by: 2 cools each cast skill like two seconds
// of updates. Passive procs are left out.
void ActorSkill::ReduceActiveTypeSkillCool(float reduce) {
    for (const GDE_SkillType type : castTypes)
        for (const Skill& skill : GetSkillList(type)) skill->UpdateCooling(reduce);
}

// Despite the name, nothing here tests for a player. Leader and passive skills are reset as well.
void ActorSkill::Reset_Skill_CoolTime_Player(bool bExceptUltimate) {
    for (const Skill& skill : GetAllSkill(false))
        if (!bExceptUltimate || skill->_equipSkillData->GetSkillType() != GDE_SkillType::Ultimate)
            skill->ReleaseCool();
}

// Returns a copy, so a caller may remove skills while walking it. The order is that of the type
// values, then the order of adding.
SkillList ActorSkill::GetAllSkill(bool exceptLeader) const {
    SkillList all;
    for (const auto& [type, skills] : _hasSkill.HasSkillDic())
        if (type != GDE_SkillType::None && !(exceptLeader && type == GDE_SkillType::Leader))
            all.insert(all.end(), skills.begin(), skills.end());
    return all;
}

// Falls back to an active skill whose own data calls it an ultimate, and gives null if there is
// none.
ActorSkill::Skill ActorSkill::GetCurUltimateSkill() const {
    if (!UltimateSkillList().empty()) return UltimateSkillList().front();
    for (const Skill& skill : ActiveSkillList())
        if (skill->_equipSkillData->GetSkillType() == GDE_SkillType::Ultimate) return skill;
    return nullptr;
}

// Skills that share an animation state each add it, so the result can hold duplicates.
std::vector<ANIM_STATE> ActorSkill::GetAllHasSkillAnis() const {
    std::vector<ANIM_STATE> states;
    for (const GDE_SkillType type : castTypes)
        for (const Skill& skill : GetSkillList(type)) states.push_back(skill->GetAnimState());
    return states;
}

bool ActorSkill::UnRegisterSkill(int32_t skillid) {
    const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindProgramSkill(skillid);
    // This pointer keeps the skill alive after its removal from the list, because its data is
    // still needed to delete the passive ability. An unknown id, or a skill the unit does not
    // have, returns false and changes nothing.
    const Skill skill = row ? _hasSkill.FindSkill(row) : nullptr;
    if (!skill) return false;
    _hasSkill.RemoveSkill(skill);
    _owner.actorAbility().DeletePassiveAbility(skill->_equipSkillData);
    return true;
}
