#pragma once

#include <array>
#include <string>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Lasting.h"
#include "engine/world/Object.h"

namespace engine {
class SceneObject;
}
class Actor;
class ActorSkillData;
class AffectBone;
class AttackInfoAffect;
class SkillDOT;
struct Abil_of_affect_ability;
struct GDS_SkillAffect;

// One buff, debuff, crowd control, shield or effect over time on one unit, with its clock, stacks and looks.
// The unit's ActorAffect makes, ticks and releases it; a released one is dead and has no descriptor.
class Affect {
public:
    // Takes the descriptor over. A follow-up (`bTriggerAffect`) gets its effects and ticker when it is started.
    Affect(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim, bool bTriggerAffect,
           float diminishingRatio);
    Affect(const Affect&) = delete;

    // On that unit, whose tenacity shortens what is bad for it.
    static float FindDuration(const AttackInfoAffect& info, const Actor& victim, float diminishingRatio);

    static uint32_t GetLastSerialID() { return ++*uLastSerialID; }
    static void InitSerialID() { *uLastSerialID = 0; }

    void SetStack(int32_t stack);  // at most the descriptor's maximum
    // A new application: the clock, the effects and the ticker begin again.
    void IncStack(bool bTriggerAffect, float diminishingRatio);
    void IncStack(int32_t addStack) { SetStack(_stack + addStack); }
    void CreateEffectAndDot();
    void Update(float dt);
    void SetPause(bool pause);
    // Counts only events of its own kind, and none of the skill use that made it.
    void ConsumeCount(GDE_AffectCountType countType, int32_t curSkillCount);
    void SetReservedRemove() { _isReservedRemove = true; }
    // Gives effects and descriptor back, also those of a follow-up that never started.
    void Release();
    void DropTriggerAffect();

    bool IsAlive() const;
    bool IsCannotDispell() const;
    int32_t GetMaxShield() const;
    // Of a protection: who takes the hit in place of `curVictim`; empty when nobody can.
    Ref<Actor> ChangeVictim(const Ref<Actor>& curVictim) const;

    int32_t stack() const { return _stack; }
    float elapsedTime() const { return _elapseTime; }
    float remainDurationTime() const { return _remainDurationTime; }
    bool isSingleTargetDamage() const;
    bool isFromPassiveProc() const;
    std::string AttckerIconPath() const;

    void EffectScaleWithCollider(const Ref<SceneObject>& effect) const;
    static void UnloadAffect(const Ref<AffectBone>& effect);

    Shared<AttackInfoAffect> attackInfo;
    uint32_t SerialID = 0;  // unique within a battle
    Ref<Actor> owner;
    bool isTriggerAffect = false;  // a follow-up: it needs no living caster
    Shared<ActorSkillData> _skilldata;
    DataRef<GDS_SkillAffect> affect_script;
    Shared<Abil_of_affect_ability> abil;  // what the unit's ActorAbility added for it
    int32_t shield_energy = 0;            // hit points, or hits
    int32_t shield_max = 0;
    Shared<Affect> _triggerAffect;  // starts when this one is removed

private:
    void UnloadEffects();

    inline static Lasting<uint32_t> uLastSerialID;

    std::array<Ref<AffectBone>, 3> effects;
    Shared<SkillDOT> skillDot;
    float _remainDurationTime = 0;
    float _elapseTime = 0;
    bool _isReservedRemove = false;
    int32_t _stack = 0;
    int32_t _countToDead = 0;
    int32_t _createdOnSkillCount = 0;
};
