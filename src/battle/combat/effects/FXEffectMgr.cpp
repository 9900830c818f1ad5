#include "battle/combat/effects/FXEffectMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(FXEffectMgr, SingletonComponent<FXEffectMgr>, FIELDS())

Ref<FXEffect> FXEffectMgr::CreateFXEffect_Default(const std::string&) {
    NotBuilt();
    return {};
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect(const Ref<SceneObject>&, const Model&, bool,
                                          const FireEffectInfo&) {
    NotBuilt();
    return {};
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect_NonSync(const Ref<SceneObject>&, const Model&, bool,
                                                  const std::string&, float, float) {
    NotBuilt();
    return {};
}

void FXEffectMgr::CreateFXEffect_NonTarget(const Ref<SceneObject>&, const std::string&, const Vector3&,
                                           const Vector3&, bool) {
    NotBuilt();
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect_BGEffect(const std::string&, const Vector3&, const Vector3&) {
    NotBuilt();
    return {};
}

Ref<AffectBone> FXEffectMgr::CreateFX_Effect_Affect(const Ref<SceneObject>&, const Model&, const std::string&,
                                                    bool, float, float) {
    NotBuilt();
    return {};
}

Ref<AffectBone> FXEffectMgr::CreateFX_Effect_Awake(const Ref<SceneObject>&, const Model&, const std::string&,
                                                   bool, float, float) {
    NotBuilt();
    return {};
}

Ref<AffectBone> FXEffectMgr::AffectBoneInit(const Ref<AffectBone>&, const Ref<SceneObject>&, const Model&,
                                            const std::string&, bool, float, float) {
    NotBuilt();
    return {};
}

void FXEffectMgr::InitializeEffect(const Ref<SceneObject>&, const Ref<SceneObject>&, const Ref<SceneObject>&,
                                   const FireEffectInfo&) {
    NotBuilt();
}

void FXEffectMgr::UpdatePosition(const Ref<SceneObject>&, const Ref<SceneObject>&, const Ref<SceneObject>&,
                                 const FireEffectInfo&) {
    NotBuilt();
}

void FXEffectMgr::OnPauseActor(const Ref<SceneObject>&, bool) { NotBuilt(); }

void FXEffectMgr::OnDieActor(const Ref<SceneObject>&) { NotBuilt(); }

Ref<SceneObject> FXEffectMgr::EffectContainerTR() {
    NotBuilt();
    return {};
}

void FXEffectMgr::ReleaseInstance() {}
