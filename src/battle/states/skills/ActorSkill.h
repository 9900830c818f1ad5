#pragma once

#include "battle/actor/ActorHandle.h"
#include "battle/states/ActorStateType.h"
#include "battle/states/skills/ActorHasSkill.h"
#include "battle/states/skills/ActorSkillTarget.h"
#include "battle/states/skills/ActorSpecialSkill.h"

class ActorAI;

// A unit's skills, their energy and cool-downs, and the answer to what it should use next and on whom. The
// answer is left in AbleAutoSkill and the target list; the states then start and finish the use. Passive-proc
// skills are fired from here, too.
class ActorSkill final : public ActorHandle {
public:
    using Skill = Shared<SkillInfo>;
    using SkillData = Shared<ActorSkillData>;

    explicit ActorSkill(Actor& owner);

    void Awake() override {}
    bool Init() override;
    void Update(float _delta_time) override;
    void Release() override;
    void Destory() override;
    void ResetPrologueSkill();  // skills and energy as at the start
    void ClearSkills();

    // ---- Energy ----

    float GetCurSkillEnergy() const { return _fCurSkillEnergy; }
    float GetMaxSkillEnergy() const;
    void SetSkillEnergy(float fenergy);  // kept between 0 and the maximum
    void IncreaseSkillEnergy(float fpower) { SetSkillEnergy(_fCurSkillEnergy + fpower); }
    void UseSkillEnergy(float fUse) { SetSkillEnergy(_fCurSkillEnergy - fUse); }
    void UpdateMaxSkillEnergyAbility() { SetSkillEnergy(_fCurSkillEnergy); }
    void InitMaxSkillEnergy();
    void InitSkillEnergy();
    static float GetInitSkillEnergyPercent(GDE_ActorClassType classtype);

    // ---- Choosing ----

    // By the rules for heroes or by the unit's AI, else the normal attack. False only for a monster without any.
    bool SelectSkill();
    // Tries one skill: on success it is the chosen one, and its first target the unit's.
    Skill SelectSkill(int32_t skillID, bool bCheckCoolAndEnergy, bool skipCheckState);
    void SelectAttackSkill();
    bool SelectSkillBasedCool(const SkillList& skillList);
    static Skill GetNextSkillBasedCool(const SkillList& skillList);  // the first that is or will be ready
    bool SetAbleSkill(const DataRef<ProgramSkillScript>& script) { return _hasSkill.SetAbleSkill(script); }
    Skill AbleAutoSkill() const { return _hasSkill.AbleAutoSkill(); }
    Skill CurUsingSkill() const { return _hasSkill.CurUsingSkill(); }
    bool IsBuffAndNoFightState(const Skill& skill) const;
    static bool IsFightState(ActorStateType state);

    // The skill that the player tapped. It stays until it is used, or the interface clears or replaces it.
    void SetReserveSkill(const Skill& skillinfo);
    Skill GetReserveSkill() const { return _ReserveSkill; }
    bool IsReservedSkillReady() const;  // it can be paid for, and has a target

    // The combo of normal attacks: the first three, or in a rage the next three.
    int32_t GetNextAttackSkillIndex() const;
    int32_t GetPrevAttackSkillIndex() const { return _prevAttackSkillIndex; }
    void IncreaseNextAttackSkillIndex();
    void ResetNextAttackSkillIndex();  // of heroes only
    bool IsAttackSkillIndexReset() const { return _NextAttackSkillIndex == 0 && _prevAttackSkillIndex == 0; }
    Skill GetAttackSkill(int32_t index) const;
    int32_t GetNextActiveSkillIndex() const { return _NextActiveSkillIndex; }
    void IncreaseNextActiveSkillIndex();

    // Other ways to choose, which no unit takes by itself.
    bool SelectEnergyBasedRandomSkill(const SkillList& skillList);
    bool SelectNextActiveSkill(const SkillList& skillList);
    bool SelectActiveSkill(int32_t index, const Skill& reserve);
    bool SelectUltimateSkill(int32_t index, const Skill& reserve);
    bool CanuseAutoSkill() const { return AbleAutoSkill() != nullptr; }

    // ---- Using ----

    bool StartSkillFire(const Skill& skill);  // pays for it; false when the affect that it costs is missing
    bool UseAffectAsCost(const Skill& skill);
    void OnStartSkillFire(const Skill& skill);
    void SetConsumeSkillEnergy(const Skill& skill);
    void FinishedSkillFire();

    // Fires the passive skills that wait for this event. `prevTarget` caused it, with the skill `SpecificSkill`
    // and the damage `dmg`; `param1` is the time of standing still. True when one fired: for the blocking
    // kinds, of which only the first fires, the event is then blocked.
    bool FirePassiveProcSkill(GDE_PassiveProcType passiveProcType, const Ref<Actor>& prevTarget = nullptr,
                              bool isFromPassiveProcDamage = false, bool isFromDot = false,
                              int32_t SpecificSkill = 0, int32_t dmg = 0, float param1 = 0);

    // ---- Targets. The lists are reused: walk a copy if what you call may choose or finish a skill ----

    ActorRefs& FindTargetList(const SkillData& skilldata,
                              GDE_TargetPriorityType forceFindType = GDE_TargetPriorityType::None);
    void UpdateNearTargets(const SkillData& skilldata, Ref<Actor> mainTarget, bool checkSkillRange);
    const ActorRefs& FindTargetGroup(const SkillData& skilldata);
    const ActorRefs& TargetGroup() const { return _skillTarget._TargetGroup; }
    const ActorRefs& TargetList() const { return _skillTarget._TargetList; }
    ActorRefs& GetCurTargetList() { return _skillTarget._TargetList; }
    Ref<Actor> GetCurFirstTarget() const;
    const ActorRefs& AllSplashTarget() const { return _skillTarget._AllTargetList; }
    const ActorRefs& GetCurAllTargets() const { return _skillTarget._AllTargetList; }
    bool isBuff(const Ref<Actor>& actor) const;
    ActorRefs GetTempTargets(float range, ActorType actorType);
    Ref<Actor> GetNewTarget(const Ref<Actor>& mainTarget, float angle, float addRange,
                            const SkillData& skilldata);
    DataRef<AnimEvent>& Rush_anim_event() { return _skillTarget.Rush_anim_event; }
    ActorRefs& Rush_target_list() { return _skillTarget.Rushed_target_list; }

    void AddRushKnockBackBlockTarget(const Ref<Actor>& _target);
    bool ExistBlockRushKnockBack(const Ref<Actor>& _target) const;
    void RemoveRushKnockBackBlockTarget(const Ref<Actor>& _target);
    void ClearRushKnockBackBlockTarget() { _rush_knockback_block_targets.clear(); }
    void OnDieActor(const Ref<Actor>& deadActor);

    // ---- Cool-downs ----

    void UpdateCoolTime_SkillCost(float elapsedtime);
    void ReduceActiveTypeSkillCool(float reduce);
    void Reset_Skill_CoolTime_Player(bool bExceptUltimate);
    void IncreaseCurCooltime(int32_t addMaxStack) { _hasSkill.IncreaseCurCooltime(addMaxStack); }
    void IncreaseMaxCooltime(int32_t addMaxStack) { _hasSkill.IncreaseMaxCooltime(addMaxStack); }

    // ---- The skills ----

    ActorHasSkill& HasSkill() { return _hasSkill; }
    const SkillList& GetSkillList(GDE_SkillType skill_type) const {
        return _hasSkill.GetSkillList(skill_type);
    }
    const SkillList& ActiveSkillList() const { return GetSkillList(GDE_SkillType::Active); }
    const SkillList& UltimateSkillList() const { return GetSkillList(GDE_SkillType::Ultimate); }
    SkillList GetAllSkill(bool exceptLeader) const;
    Skill GetCurUltimateSkill() const;
    Skill RevivePassiveProc() const { return _hasSkill.RevivePassiveProc(); }
    Skill LeaderSkill() const { return _hasSkill.LeaderSkill(); }
    bool CounterSkill() const { return _hasSkill.isUsableCounterSKill; }
    std::vector<ANIM_STATE> GetAllHasSkillAnis() const;
    bool UnRegisterSkill(int32_t skillid);  // with its passive abilities
    auto firstSpecialSkill() const { return _specialSkill.firstSkill; }
    auto cur_special_action() const { return _specialSkill.cur_special_action; }
    auto special_action_list() const { return _specialSkill.special_action_list; }

    // The handle is told of these, and has nothing to do about them.
    void CheckSkillState() {}
    void FireActiveSkill() {}
    void OnChangedActorState(ActorStateType) {}
    void OnChangeUsingSpecialSkill(bool) {}
    void OnChangedTeamEnergy(ActorType, float) {}
    void PrintFireSkillInfluence(const SkillData&) {}

    Shared<ActorAI> _actorAI;   // empty before the first Init
    Skill usingPassiveSkill;    // the one that fired last
    bool _isAuto = false;       // a hero uses its active skills by itself
    bool isGlobalCool = false;  // only shown by the interface; it holds no skill back

private:
    void SelectHeroSkill();
    bool TrySkill(const Skill& skill);
    bool TryFromRandomStart(const SkillList& skills);
    bool SelectWithTargets(const Skill& skill);
    void Choose(const Skill& skill, const Ref<Actor>& target);
    ActorRefs& FindTargetsInto(ActorSkillTarget& lists, const SkillData& skilldata,
                               GDE_TargetPriorityType forceFindType) const;
    void FirePassiveProc(const Skill& skill, const Ref<Actor>& prevTarget, int32_t dmg);

    DataRef<ProgramSkillScript> _AutoReservedMasterSkill;
    ActorHasSkill _hasSkill;
    ActorSpecialSkill _specialSkill;
    ActorSkillTarget _skillTarget;
    ActorRefs _rush_knockback_block_targets;
    float _fCurSkillEnergy = 0;
    float _fMaxSkillEnergy = 100;
    float _globalCoolTime = 0;
    int32_t _NextAttackSkillIndex = 0;
    int32_t _prevAttackSkillIndex = 0;
    int32_t _NextActiveSkillIndex = 0;
    Skill _ReserveSkill;
};
