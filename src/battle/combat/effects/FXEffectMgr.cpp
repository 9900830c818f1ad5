/*
 * Makes effects and decides where they stand. The create calls that take an owner check it first,
 * then take an object from ResourceMgr and start it with a FireEffectInfo or a plain position. A
 * Normal FXEffect calls back here: InitializeEffect once when it starts, UpdatePosition each
 * frame. No list of running effects is kept; pause and death go out over static events, and each
 * effect picks out what concerns its owner.
 */
#include "battle/combat/effects/FXEffectMgr.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/Helper_AnimEvent.h"
#include "battle/combat/affects/AffectBone.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(FXEffectMgr, SingletonComponent<FXEffectMgr>, FIELDS())

static bool IsPresent(const Ref<SceneObject>& owner) { return owner && owner->IsActive(); }

// The bone is looked up on the model, and the scale is the model's modelscale(), not the info's
// fModelScale.
static void StartOn(FXEffect& effect, const Ref<SceneObject>& owner, const FXEffectMgr::Model& model,
                    bool isPause, const FireEffectInfo& info) {
    effect.Init_Normal(owner, Helper_Effect::GetBoneTR(owner, model, info.eBoneType), model->modelscale(),
                       isPause, info);
}

// The reference is emptied before the object goes, so EffectContainerTR makes a new one when next
// asked. The events are static and would otherwise keep their listeners beyond this instance.
void FXEffectMgr::ReleaseInstance() {
    Destroy(std::exchange(*_effect_container_transform, nullptr));
    eventChangeActorPause.Clear();
    eventActorDie.Clear();
    eventReturnToPool.Clear();
}

// ---- Making effects ----

Ref<FXEffect> FXEffectMgr::Load(const std::string& name) const {
    // The one gate for IsSkip among plain effects; the two AffectBone loaders test it themselves.
    return IsSkip ? nullptr : ResourceMgr::Instance()->LoadEffect(name);
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect_Default(const std::string& name) {
    const Ref<FXEffect> effect = Load(name);
    if (effect) effect->Init_Default();
    return effect;
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect(const Ref<SceneObject>& owner, const Model& model, bool isPause,
                                          const FireEffectInfo& info) {
    // The checks come before Load, so no effect is taken out that would then not be started.
    const Ref<FXEffect> effect = IsPresent(owner) && model ? Load(info.sEffectName) : nullptr;
    if (effect) StartOn(*effect, owner, model, isPause, info);
    return effect;
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect_NonSync(const Ref<SceneObject>& owner, const Model& model,
                                                  bool isPause, const std::string& name, float modelRadius,
                                                  float modelScale) {
    const Ref<FXEffect> effect = IsPresent(owner) && model ? Load(name) : nullptr;
    if (!effect) return nullptr;
    // Here the effect's own fields say where it goes, which is why it must be loaded before the
    // info can be built.
    const FireEffectInfo info{
        .sEffectName = name,
        .eBoneType = effect->eBoneType,
        .eEffectAttachType = effect->eEffectAttachType,
        .eEffectForwardType = effect->eEffectForwardType,
        .vEffectOffsetPos = effect->vEffectOffsetPos,
        .vEffectOffsetRot = effect->vEffectOffsetRot,
        .vEffectOffsetScale = effect->vEffectOffsetScale,
        .isInheritOwnerScale = effect->isInheritOwnerScale,
        .fAdjustmentPosition = Helper_AnimEvent::ClampAdjustmentPosition(effect->fAdjustmentPosition),
        .fModelRadius = modelRadius,
        .fModelScale = modelScale,
        .eEventType = ANIMEVENT_TYPE::EFFECT};
    StartOn(*effect, owner, model, isPause, info);
    return effect;
}

void FXEffectMgr::CreateFXEffect_NonTarget(const Ref<SceneObject>& owner, const std::string& name,
                                           const Vector3& position, const Vector3& direction, bool isPause) {
    if (const Ref<FXEffect> effect = IsPresent(owner) ? Load(name) : nullptr)
        effect->Init_NonTarget(owner, position, direction, isPause);
}

Ref<FXEffect> FXEffectMgr::CreateFXEffect_BGEffect(const std::string& name, const Vector3& position,
                                                   const Vector3& direction) {
    const Ref<FXEffect> effect = Load(name);
    if (effect) effect->Init_BGEffect(position, direction);
    return effect;
}

Ref<AffectBone> FXEffectMgr::CreateFX_Effect_Affect(const Ref<SceneObject>& owner, const Model& model,
                                                    const std::string& name, bool isPause, float modelRadius,
                                                    float modelScale) {
    // This loader bypasses Load, hence the test of IsSkip. The owner need only exist; whether it
    // is active is not asked here.
    if (IsSkip || !owner || !model) return nullptr;
    return AffectBoneInit(ResourceMgr::Instance()->LoadAffectEffect(name), owner, model, name, isPause,
                          modelRadius, modelScale);
}

Ref<AffectBone> FXEffectMgr::CreateFX_Effect_Awake(const Ref<SceneObject>& owner, const Model& model,
                                                   const std::string& name, bool isPause, float modelRadius,
                                                   float modelScale) {
    if (IsSkip || !owner || !model) return nullptr;
    return AffectBoneInit(ResourceMgr::Instance()->LoadAwakeEffect(name), owner, model, name, isPause,
                          modelRadius, modelScale);
}

Ref<AffectBone> FXEffectMgr::AffectBoneInit(const Ref<AffectBone>& effect, const Ref<SceneObject>& owner,
                                            const Model& model, const std::string& name, bool isPause,
                                            float modelRadius, float modelScale) {
    // Also catches a loader that found nothing.
    if (!effect || !model || !owner) return nullptr;
    // The offsets are not filled in, so they stay at the defaults of FireEffectInfo.
    const FireEffectInfo info{
        .sEffectName = name,
        .eBoneType = effect->eBoneType,
        .eEffectAttachType = effect->eEffectAttachType,
        .eEffectForwardType = effect->eEffectForeardType,
        .isInheritOwnerScale = effect->IsInheritParentScale,
        .fAdjustmentPosition = Helper_AnimEvent::ClampAdjustmentPosition(effect->fAdjustmentPosition),
        .fModelRadius = modelRadius,
        .fModelScale = modelScale,
        .eEventType = ANIMEVENT_TYPE::EFFECT};
    effect->Init(owner, Helper_Effect::GetBoneTR(owner, model, info.eBoneType), model->modelscale(), isPause,
                 info);
    return effect;
}

// ---- Placing them ----

void FXEffectMgr::InitializeEffect(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                                   const Ref<SceneObject>& effect, const FireEffectInfo& info) {
    if (!owner || !bone || !effect) return;
    Transform& place = effect->GetTransform();
    // Attached: the bone becomes the parent, so the offsets are local and move, turn and scale
    // with it without further updates.
    if (info.IsAttachType()) {
        effect->SetParent(bone, false);
        place.SetLocalPosition(info.vEffectOffsetPos);
        place.SetLocalAngles(info.vEffectOffsetRot);
    } else {
        const Transform& unit = owner->GetTransform();
        const Vector3 forward =
            Helper_Effect::GetForward(unit.GetForward(), bone->GetTransform().GetForward(),
                                      info.eEffectAttachType, info.eEffectForwardType);
        // Free effects hang under the container, so the unit's movement does not carry them;
        // UpdatePosition moves those that follow.
        effect->SetParent(EffectContainerTR(), false);
        place.SetPosition(bone->GetTransform().GetPosition() +
                          Helper_Effect::GetDirOffset(forward, info.vEffectOffsetPos, unit.GetLocalScale()));
        place.SetForward(forward);
        // SetForward sets the whole rotation, so the offset must be added after it: a heading of
        // 90 with an offset of 45 about the same axis ends at 135.
        place.SetAngles(place.GetAngles() + info.vEffectOffsetRot);
    }
    // Set last in both cases, in place of the scale that FXElement::Init gave the object; what the
    // units did to their parts stays.
    place.SetLocalScale(info.vEffectOffsetScale);
}

void FXEffectMgr::UpdatePosition(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone,
                                 const Ref<SceneObject>& effect, const FireEffectInfo& info) {
    if (!info.IsAttachUpdateType() || !owner || !bone || !effect) return;
    // The offset turns with the unit, not with the bone, and only ACTOR turns the effect itself.
    const Vector3 forward = owner->GetTransform().GetForward();
    Transform& place = effect->GetTransform();
    if (info.eEffectForwardType == EFFECT_FORWARD_TYPE::ACTOR) place.SetForward(forward);
    place.SetPosition(bone->GetTransform().GetPosition() +
                      Helper_Effect::GetDirOffset(forward, info.vEffectOffsetPos, Vector3::one));
}

Ref<SceneObject> FXEffectMgr::EffectContainerTR() {
    if (!*_effect_container_transform) *_effect_container_transform = SceneObject::Create("EffectContainer_");
    return *_effect_container_transform;
}

void FXEffectMgr::OnPauseActor(const Ref<SceneObject>& owner, bool isPause) {
    eventChangeActorPause.Raise(owner, isPause);
}

// An FXEffect of a dead unit is not ended by this; it only loses its pause.
void FXEffectMgr::OnDieActor(const Ref<SceneObject>& owner) { eventActorDie.Raise(owner); }
