#pragma once

#include "data/sync/AnimationTypes.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector3.h"
#include "engine/world/SceneObject.h"

class Actor;
class ActorModelController;
class AttackInfoProjectile;

// The rules by which effects are placed and sounds get their kind.
struct Helper_Effect {
    // The footsteps stand for the owner itself.
    static Ref<SceneObject> GetBoneTR(const Ref<SceneObject>& owner, const Ref<ActorModelController>& model,
                                      BONE_TYPE type);
    static Ref<SceneObject> GetBoneTR(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                                      BONE_TYPE type);
    static Vector3 GetForward(const Vector3& ownerForward, const Vector3& boneForward,
                              EFFECT_ATTACH_TYPE attachType, EFFECT_FORWARD_TYPE forwardType);
    // The scaled offset as somebody sees it who looks along `direction`.
    static Vector3 GetDirOffset(const Vector3& direction, const Vector3& offset, const Vector3& scale);
    static Vector3 AddOffsetPosition(const Vector3& ownerPosition, const Vector3& ownerDirection,
                                     const Vector3& targetPosition, const Vector3& offset);

    static GDE_SoundType GetSoundType(GDE_SkillType skillType);
    static GDE_SoundType GetSoundTypeByProj(const Shared<AttackInfoProjectile>& info);
    static GDE_SoundType GetSoundTypeByAni(ANIM_STATE state);
    static GDE_ActorGradeType GetAttackActorGrade(const Shared<AttackInfoProjectile>& info);

    static void LoadExpeditionActorChange(const Ref<Actor>& fallen, const Ref<Actor>& entering);
};
