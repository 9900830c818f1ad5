#pragma once

#include <string>

#include "core/SingletonComponent.h"
#include "engine/StaticEvent.h"
#include "engine/math/Vector3.h"

class ActorModelController;
class AffectBone;
class FXEffect;
struct FireEffectInfo;

// Makes visual effects and places them at units, bones or points. While IsSkip is set it makes none.
class FXEffectMgr : public SingletonComponent<FXEffectMgr> {
    DESCRIBED_COMPONENT
public:
    using Model = Ref<ActorModelController>;

    inline static StaticEvent<Ref<SceneObject>, bool> eventChangeActorPause;
    inline static StaticEvent<Ref<SceneObject>> eventActorDie;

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

    void InitializeEffect(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                          const Ref<SceneObject>& effect, const FireEffectInfo& info);
    void UpdatePosition(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                        const Ref<SceneObject>& effect, const FireEffectInfo& info);

    static void OnPauseActor(const Ref<SceneObject>& owner, bool isPause);
    static void OnDieActor(const Ref<SceneObject>& owner);
    static Ref<SceneObject> EffectContainerTR();

    bool IsSkip = false;

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
