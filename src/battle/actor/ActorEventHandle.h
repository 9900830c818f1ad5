#pragma once

#include <string>

#include "battle/actor/ActorHandle.h"
#include "battle/states/ActorStateType.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Event.h"

namespace engine {
class SceneObject;
}
struct AnimEvent;
class AttackInfoAffect;
class BoneCam;
struct ProgramSkillScript;
class SkillInfo;
struct FireEffectInfo;
struct FireSoundInfo;

// Where the handles of a unit, the stage and the interface hear of what happens to that unit. It also turns the
// events of its clips into effects, sounds and camera work. Release drops the listeners.
class ActorEventHandle final : public ActorHandle {
public:
    using Unit = const Ref<Actor>&;
    using Skill = const Shared<SkillInfo>&;
    using SkillScript = const DataRef<ProgramSkillScript>&;

    explicit ActorEventHandle(Actor& owner) : ActorHandle(owner, ActorHandleType::Event) {}
    void Release() override;

    // Hits and projectiles are left to the states.
    void OnAnimEvent(const AnimEvent& animEvent, const std::string& actorBundleName);
    // While a camera rides on the unit's bone "CAM", the other units pause. An event's own switch holds over
    // `isActive`.
    void OnCameraBoneAnimation(const AnimEvent* animEvent, bool isActive);
    bool IsRunningCamBoneAni() const;

    void OnDie();
    void OnChangedPause(bool pause);
    void OnChangedActorType(ActorType actor_type);
    void OnChangedTarget(Unit _target);
    void OnChangedActorState(ActorStateType actor_state);
    void OnChangedSpecialSkillTarget(Unit _target);
    void OnChangedTauntTarget(Unit _target);
    void OnActiveSkillFire();
    void OnReserveSkill(Skill _reserveSkill);
    void OnReserveSkillFire(Skill _reserveSkill);
    void OnChangedAbiSkillCost(Skill info, float skillCost);
    void OnChangedHP(int32_t curHP, int32_t maxHP, bool applyImmediately);
    void OnChangedEnergy(float curEnergy, float maxEnergy);
    void OnChangedShieldEnergy(int32_t curShieldEnergy, int32_t maxShieldEnergy, bool absAbsorb);
    void OnChangedAbility(GDE_AbilityType abilType, float before, float final);
    void OnChangedCanuseActiveSkill(bool bAble);
    void OnChangedCanuseSpecialSkill(bool bAble);
    void OnChangedSkillAffect(const Shared<AttackInfoAffect>& affectInfo, uint32_t affectSerialID,
                              bool isAdd);
    void OnChangedSkillStack(SkillScript skillScript, int32_t curr, int32_t max);
    void OnNormalSkillFire(SkillScript skillScript);
    void OnFireSkill(Unit owner, Skill skill);
    void OnChangeCanuseCounterSKill(bool bAble, Unit target);
    void OnPlayAnimation(Unit owner, ANIM_STATE state);
    void OnChangedBreak(float preBreak, float curBreak, float maxBreak);
    void OnChangedSkillCoolTime(SkillScript skillScript, float curCool, float maxCool);
    void OnChangedGlobalSkillCoolTime(Skill skillInfo, float _delta_time);

    // Each passes on the arguments of its operation above; some put the unit in front.
    Event<const FireEffectInfo&> eventFireEffect;
    Event<const FireSoundInfo&> eventFireSound;
    Event<float> eventChangeActorAlpha;
    Event<Unit> eventDie;
    Event<bool> eventChangedPause;
    Event<ActorType> eventChangedActorType;
    Event<Unit> eventChangedTarget;
    Event<ActorStateType> eventChangedActorState;
    Event<Unit> eventChangedSpecialSkillTarget;
    Event<Unit> eventChangedTauntTarget;
    Event<Unit> eventActiveSkillFire;
    Event<Skill> eventReserveSkill;
    Event<Skill> eventReserveSkillFire;
    Event<Skill, float> eventAbiSkillCost;
    Event<Unit, int32_t, int32_t, bool> eventChangedHP;
    Event<Unit, float, float> eventChangedEnergy;
    Event<Unit, int32_t, int32_t, bool> eventChangedShieldEnergy;
    Event<Unit, GDE_AbilityType, float, float> eventChangedAbility;
    Event<bool> eventChangeCanuseActiveSkill;
    Event<bool> eventChangeCanuseSpecialSkill;
    Event<const Shared<AttackInfoAffect>&, uint32_t, bool> eventChangedSkillAffect;
    Event<SkillScript, int32_t, int32_t> eventChangedSkillStack;
    Event<SkillScript> eventNormalSkillFire;
    Event<Unit, Skill> eventFireSkill;
    Event<bool, Unit> eventChangeCanuseCounterSkill;
    Event<Unit, ANIM_STATE> eventPlayAni;
    Event<Unit, float, float, float> eventChangedBreak;
    Event<SkillScript, float, float> eventChangedSkillCoolTime;
    Event<Skill, float> eventChangedGlobalCoolTime;

private:
    void PauseOthers(bool pause);
    void RunBoneCamera(const AnimEvent* animEvent, bool active);
    void Darken(bool active);

    Ref<SceneObject> virtualCamObj;
    Ref<BoneCam> _bonecam;
};
