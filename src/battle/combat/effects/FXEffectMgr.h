#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "engine/math/Vector3.h"
#include "engine/world/StaticEvent.h"

class ActorModelController;
class AffectBone;
class AttackInfoSkill;
class FXEffect;
struct FireEffectInfo;

// Makes visual effects and places them at units, bones or points. While IsSkip is set it makes none.
class FXEffectMgr : public SingletonComponent<FXEffectMgr> {
    DESCRIBED_COMPONENT
public:
    using Model = Ref<ActorModelController>;

    inline static StaticEvent<Ref<SceneObject>, bool> eventChangeActorPause;
    inline static StaticEvent<Ref<SceneObject>> eventActorDie;
    // A unit or a model is about to go back to its pool: what hangs on it, or follows it, must let go.
    inline static StaticEvent<Ref<SceneObject>> eventReturnToPool;

    // All of these answer nothing for a name without an effect, or an owner that is gone or inactive.
    Ref<FXEffect> CreateFXEffect_Default(const std::string& name);
    Ref<FXEffect> CreateFXEffect(const Ref<SceneObject>& owner, const Model& model, bool isPause,
                                 const FireEffectInfo& info);
    Ref<FXEffect> CreateFXEffect_NonSync(const Ref<SceneObject>& owner, const Model& model, bool isPause,
                                         const std::string& name, float modelRadius, float modelScale);
    void CreateFXEffect_NonTarget(const Ref<SceneObject>& owner, const std::string& name,
                                  const Vector3& position, const Vector3& direction, bool isPause);
    Ref<FXEffect> CreateFXEffect_BGEffect(const std::string& name, const Vector3& position,
                                          const Vector3& direction);
    Ref<AffectBone> CreateFX_Effect_Affect(const Ref<SceneObject>& owner, const Model& model,
                                           const std::string& name, bool isPause, float modelRadius,
                                           float modelScale);
    Ref<AffectBone> CreateFX_Effect_Awake(const Ref<SceneObject>& owner, const Model& model,
                                          const std::string& name, bool isPause, float modelRadius,
                                          float modelScale);
    Ref<AffectBone> AffectBoneInit(const Ref<AffectBone>& effect, const Ref<SceneObject>& owner,
                                   const Model& model, const std::string& name, bool isPause,
                                   float modelRadius, float modelScale);

    // Places an effect at the bone as the request says; nothing when one of the three is missing.
    static void InitializeEffect(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                                 const Ref<SceneObject>& effect, const FireEffectInfo& info);
    // Every frame, for those that follow.
    static void UpdatePosition(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                               const Ref<SceneObject>& effect, const FireEffectInfo& info);

    static void OnPauseActor(const Ref<SceneObject>& owner, bool isPause);
    static void OnDieActor(const Ref<SceneObject>& owner);
    static Ref<SceneObject> EffectContainerTR();  // the parent of all that are not attached

    bool IsSkip = false;
    Shared<AttackInfoSkill> Info;  // the attack that was set up last

protected:
    void ReleaseInstance() override;

private:
    Ref<FXEffect> Load(const std::string& name) const;

    inline static Lasting<Ref<SceneObject>> _effect_container_transform;
};
