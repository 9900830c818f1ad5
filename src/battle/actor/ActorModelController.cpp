#include "battle/actor/ActorModelController.h"

#include <cmath>

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorModelMarkers.h"
#include "battle/actor/ActorPositionColor.h"
#include "battle/actor/ActorShadow.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "core/storage/GameOption.h"
#include "engine/platform/Log.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/Material.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/ParticleSystem.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(ActorModelController, Component,
                   FIELDS(hpbarHeightOffset, _isPlayer, _BundleName, defaultPivotOffset, _boneDicKeys,
                          _boneDicValues, _breakMaterial, _angryMaterial))

void ActorModelController::OnCreate() {
    _anim = GetComponent<AnimationPlayer>();
    _rendererComponent = GetComponent<ActorSkinnedMeshRendererComponent>();
    _boxcollider = GetComponent<BoxCollider>();
    if (!_isPlayer) InitMonsterAnis();
    InitBoneTransform();
    InitActorMaterialList(false);
}

void ActorModelController::OnEnable() { ApplyDefaultMaterial(); }
void ActorModelController::OnDisable() { ResetAnimation(); }
void ActorModelController::OnDestroy() { UnloadLoadedAniClips(); }

void ActorModelController::Release() {
    FXEffectMgr::eventReturnToPool.Raise(GetObject());
    if (!_dicSkinMats.empty()) RollbackMats();
    _bIsInBreakState = false;
    eventAnimSync.Clear();
    ReleaseActorShadow();
    ReleaseActorPositionColor();
    _forceHideActorPosColor = false;

    // The next unit must not fade in from the last one's death.
    if (_anim) _anim->Stop();
    SetStepped(false);
    _curStateAnimation = nullptr;
    _curEventList.clear();
    _curAniID = ANIM_STATE::IDLE;
}

// ---- Size and bones ----

void ActorModelController::InitModelSize() {
    if (!_boxcollider) return;
    _boxcollider->isTrigger = true;
    const Vector3& size = _boxcollider->size;
    const Vector3& scale = GetTransform().GetLocalScale();
    const float halfWidth = size.x * scale.x * 0.5f;
    const float halfDepth = size.z * scale.z * 0.5f;
    _modelRadius = halfWidth / std::cos(std::atan2(halfDepth, halfWidth));
    _height = size.y * scale.y;
}

float ActorModelController::modelscale() const { return GetTransform().GetLocalScale().z; }

bool ActorModelController::IsHit(const Vector3& vpos, const Vector3& hitPoint, Vector3& hitpos) const {
    if (!_boxcollider) return false;
    const Bounds bounds = _boxcollider->GetWorldBounds();
    if (!bounds.Contains(vpos)) return false;
    hitpos = bounds.ClosestPoint(hitPoint);
    return true;
}

void ActorModelController::InitBoneTransform() {
    if (_boneDicKeys.empty()) {
        Log::DebugWarning("No Bone Init Info ! - " + GetName());
        return FillBoneDicByFindTr();
    }
    _boneDic = {};
    for (size_t i = 0; i < std::min(_boneDicKeys.size(), _boneDicValues.size()); ++i)
        _boneDic.at(static_cast<size_t>(_boneDicKeys[i])) = _boneDicValues[i];
}

void ActorModelController::FillBoneDicByFindTr() {
    const auto all = GetObject()->GetComponentsInChildren<Transform>(true);
    for (size_t i = 0; i < boneCount; ++i) {
        const auto type = static_cast<BONE_TYPE>(i);
        const std::string name = BoneType::TypeToString_ForFindBone(type);
        _boneDic[i] = nullptr;
        for (const Ref<Transform>& candidate : all)
            if (candidate->GetName() == name) _boneDic[i] = candidate->GetObject();
        if (!_boneDic[i])
            Log::DebugError("not found bone. character='" + GetName() + "', bone='" + EnumText(type) + "'");
    }
}

Ref<SceneObject> ActorModelController::GetBone(BONE_TYPE type) const {
    const Ref<SceneObject>& bone = _boneDic.at(static_cast<size_t>(type));
    if (!bone) Log::DebugError("not found bone. '[" + GetName() + "] " + EnumText(type) + "'");
    return bone;
}

Ref<SceneObject> ActorModelController::GetBone(std::string_view name) const {
    return GetObject()->FindInSubtree(name);
}

void ActorModelController::InitBoneDicEditor() {
    Log::Info("Init Bone Dic");
    FillBoneDicByFindTr();
    _boneDicKeys.clear();
    for (size_t i = 0; i < boneCount; ++i) _boneDicKeys.push_back(static_cast<BONE_TYPE>(i));
    _boneDicValues.assign(_boneDic.begin(), _boneDic.end());
    CheckBoneDicEditor();
}

void ActorModelController::CheckBoneDicEditor() const {
    Log::Info("Check Bone Dic : Num : " + std::to_string(boneCount));
    for (size_t i = 0; i < boneCount; ++i)
        Log::Info("checkBone : " + EnumText(static_cast<BONE_TYPE>(i)) + " : " +
                  (_boneDic[i] ? _boneDic[i]->name : "null"));
}

// ---- Showing and hiding ----

void ActorModelController::SetModelHide(bool hide) {
    if (!_rendererComponent) return;
    for (const Ref<SkinnedMeshRenderer>& renderer : _rendererComponent->skinnedMeshRenderers)
        if (renderer) renderer->SetEnabled(!hide);
    SetInboneMesh(!hide);
    SetGroundAlpha(hide ? 0 : 1);
}

void ActorModelController::SetHideRenderer(bool hide) {
    for (const Ref<Renderer>& renderer : GetObject()->GetComponentsInChildren<Renderer>())
        renderer->SetEnabled(!hide);
    SetGroundAlpha(hide ? 0 : 1);
}

void ActorModelController::SetInboneMesh(bool enable) {
    for (const Ref<MeshRenderer>& renderer : GetObject()->GetComponentsInChildren<MeshRenderer>(true))
        renderer->SetEnabled(enable);
    for (const Ref<ParticleSystem>& particles : GetObject()->GetComponentsInChildren<ParticleSystem>(true))
        enable ? particles->Play() : particles->Stop();
}

void ActorModelController::SetActivate(bool active) {
    GetObject()->SetActive(active);
    if (_actorShadow) _actorShadow->GetObject()->SetActive(active);
    if (_actorPositionColor) _actorPositionColor->GetObject()->SetActive(active);
}

// ---- Shadow and ground marker ----

void ActorModelController::SetGroundAlpha(float alpha) {
    SetActorShadowAlpha(alpha);
    SetActorPositionColorAlpha(alpha);
}

void ActorModelController::InitActorShadow(const Ref<SceneObject>& owner, float terrainHeight) {
    const float alpha = _actorShadow ? _actorShadow->GetCurShadowAlpha() : 1;
    ReleaseActorShadow();
    if (!owner) return Log::Error("ownerTransform is null");
    using Options = DataStorage::GameOption;
    if (_bPlayer ? *Options::_playerRealTimeShadow : *Options::_monsterRealTimeShadow)
        return setRealShadow(true);

    _actorShadow = ResourceMgr::Instance()->LoadActorShadow();
    if (!_actorShadow) return;
    _actorShadow->Init(owner, GetBone(BONE_TYPE::Bip001_Footsteps), _modelRadius, terrainHeight);
    _actorShadow->SetShadowAlpha(alpha);
}

void ActorModelController::ReleaseActorShadow() {
    if (const Ref<ActorShadow> shadow = std::exchange(_actorShadow, nullptr)) {
        shadow->SetShadowAlpha(1);
        ResourceMgr::Instance()->UnloadActorShadow(shadow);
    }
    setRealShadow(false);
}

void ActorModelController::setRealShadow(bool show) {
    for (const Ref<SkinnedMeshRenderer>& renderer :
         GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>())
        renderer->castsShadows = show;
}

void ActorModelController::SetActorShadowAlpha(float alpha) {
    if (_actorShadow) _actorShadow->SetShadowAlpha(alpha);
}

void ActorModelController::InitActorPosColor(const Ref<SceneObject>& owner, TargetMark mark) {
    ReleaseActorPositionColor();
    if (!owner) return;
    _actorPositionColor = ResourceMgr::Instance()->LoadActorPositionColor();
    if (!_actorPositionColor) return;
    _targetMark = mark;
    _actorPositionColor->Init(owner, _modelRadius, mark);
    SetActorPositionColorHide(_forceHideActorPosColor);
}

void ActorModelController::ReleaseActorPositionColor() {
    const Ref<ActorPositionColor> marker = std::exchange(_actorPositionColor, nullptr);
    if (!marker) return;
    marker->SetPositionColorAlpha(1);
    ResourceMgr::Instance()->UnloadActorPositionColor(marker);
}

void ActorModelController::SetActorPositionColorHide(bool hide) {
    _forceHideActorPosColor = hide;
    if (_actorPositionColor) _actorPositionColor->SetForceHide(hide);
}

void ActorModelController::SetActorPositionColorAlpha(float alpha) {
    if (_actorPositionColor) _actorPositionColor->SetPositionColorAlpha(alpha);
}
