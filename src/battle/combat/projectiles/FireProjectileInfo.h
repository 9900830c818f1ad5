#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "battle/combat/ActorLastStat.h"
#include "battle/combat/AttackTypes.h"
#include "data/tables/DataRef.h"
#include "engine/math/Vector3.h"
#include "engine/world/Object.h"

namespace engine {
class SceneObject;
}
class Actor;
class ActorModelController;
class ActorSkillData;
class AttackInfoBase;
class AttackInfoNormal;
class AttackInfoSkill;
struct AnimEvent;
struct GDS_Actor;

// The order to fire one projectile: who shoots at whom, and what the hit carries. A value: each projectile has
// a copy of its own, further targets included.
struct FireProjectileInfo {
    // With nothing but the name.
    static FireProjectileInfo GetInfo(const AnimEvent& animEvent);
    static FireProjectileInfo GetInfo(const std::string& name);

    static void SetInfoBase(const AttackInfoBase& attack, FireProjectileInfo& info);
    static void SetInfo_Normal(const AttackInfoNormal& attack, const Ref<Actor>& victim,
                               FireProjectileInfo& info);
    static void SetInfo_Skill_Default(const AttackInfoSkill& attack, const Ref<Actor>& victim,
                                      FireProjectileInfo& info);
    // One projectile for all victims. The first is its target and also the first of its further ones.
    static void SetInfo_Skill_Stepping(const AttackInfoSkill& attack, FireProjectileInfo& info);

    void Clear();
    void SetShooter(const Ref<ActorModelController>& controller, const Ref<Actor>& actor);
    void SetTarget(const Ref<ActorModelController>& controller, const Ref<Actor>& actor);
    void NextTarget();  // the first of Targets; none when there are no more

    bool IsValid_ModelController() const { return _shooter_model_controller && _target_model_controller; }
    bool IsValid_Actor() const;
    // False once one of the two has left the field; his model may be somebody else's by now.
    bool HasBothEnds() const { return isFromTool || (Shooter && Target); }
    // Zero without the model or the bone.
    Vector3 GetShooterBonePosition(BONE_TYPE bone) const;
    Vector3 GetTargetBonePosition(BONE_TYPE bone) const;
    // The unit, else its model.
    Ref<SceneObject> GetShooterTR() const;
    Ref<SceneObject> GetTargetTR() const;

    std::string sProjectileName;
    bool isDuplicateProjectile = false;  // a copy is only seen
    bool isFromSpecialSkill = false;
    float specialSkillPower = 0;
    bool isFromTool = false;  // brings its own design and needs no units
    Ref<Actor> Shooter;
    Ref<ActorModelController> _shooter_model_controller;
    DataRef<GDS_Actor> shooterScript;
    ActorType shooterActorType = ActorType::Unknown;  // tells friend from foe once the shooter is gone
    Ref<Actor> Target;
    Ref<ActorModelController> _target_model_controller;
    DataRef<GDS_Actor> targetScript;
    std::vector<Ref<Actor>> Targets;
    std::optional<ActorLastStat> attackerInfo;    // of the firing attack; the hit goes by its own descriptor
    AttackType eAttackType = AttackType::Normal;  // Empty: it does no damage
    int32_t totalHitCount = 1;
    bool isFirstHit = false;
    bool _isLastHit = false;
    bool isSingleTargetDamage = false;
    bool isFromPassiveProc = false;
    bool isSkipElementPenalty = false;
    int32_t _usedAffectStack = 0;
    int32_t _usedEnergy = 0;
    Shared<ActorSkillData> _skilldata;
    int32_t _validTargetCount = 0;
    float _prevDmg = 0;
    float skill_power = 1;
    int32_t iMaxPenetrationCount = 1;
    Vector3 lastClashPosition;
};
