#include "battle/combat/affects/AffectBone.h"

#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(AffectBone, Component,
                   FIELDS(AttachTo, eBoneType, IsInheritParentScale, eEffectAttachType, eEffectForeardType,
                          _bIsUniqueEffect, fAdjustmentPosition))

void AffectBone::Init(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone, float model_scale,
                      bool isActorPause, const FireEffectInfo& info) {
    ownerTR = owner;
    boneTR = bone;
    fireInfo = info;
    seeksBone = false;
    FXEffectMgr::InitializeEffect(ownerTR, boneTR, GetObject(), fireInfo);
    fxElement.Init(model_scale, fireInfo.IsAttachType(), isActorPause);
    // The element has sized the particles for the model. It scales the object too, but only when that differs from its
    // last use; how far the look reaches is for the unit's AffectScale to say.
    GetTransform().SetLocalScale(fireInfo.vEffectOffsetScale);
}

void AffectBone::Update_Impl(float dt) {
    if (std::exchange(seeksBone, false)) MoveToNewModel();
    fxElement.Update(dt);
    FXEffectMgr::UpdatePosition(ownerTR, boneTR, GetObject(), fireInfo);
}

BONE_TYPE AffectBone::GetBoneType() const {
    switch (AttachTo) {
        case Affect_Bone::HeadTop: return BONE_TYPE::Bip001_HeadTop;
        case Affect_Bone::Spine: return BONE_TYPE::Bip001_Spine;
        case Affect_Bone::Head: return BONE_TYPE::Bip001_Head;
        case Affect_Bone::L_Hand: return BONE_TYPE::Bip001_L_Hand;
        case Affect_Bone::R_Hand: return BONE_TYPE::Bip001_R_Hand;
        case Affect_Bone::L_Weapon_Tail: return BONE_TYPE::L_Weapon_Tail;
        case Affect_Bone::R_Weapon_Tail: return BONE_TYPE::R_Weapon_Tail;
        case Affect_Bone::Bip001_Pelvis: return BONE_TYPE::Bip001_Pelvis;
        default: return BONE_TYPE::Bip001_Footsteps;
    }
}

void AffectBone::OnCreate() {
    fxElement.Listup(GetObject());
    FXEffectMgr::eventReturnToPool.Add(Bind<&AffectBone::OnReturnToPool>(this));
}

// A unit that changes shape gives its model back while its affects go on: they wait on the unit itself.
void AffectBone::OnReturnToPool(const Ref<SceneObject>& leaving) {
    const bool isInUse = GetObject()->IsActiveSelf() && ownerTR && boneTR;
    if (!isInUse || leaving == ownerTR || !boneTR->IsChildOf(leaving)) return;
    boneTR = ownerTR;
    seeksBone = true;
    if (GetObject()->IsChildOf(leaving)) GetObject()->SetParent(ownerTR);
}

void AffectBone::MoveToNewModel() {
    const auto model = ownerTR ? ownerTR->GetComponentInChildren<ActorModelController>() : nullptr;
    const Ref<SceneObject> bone =
        model ? Helper_Effect::GetBoneTR(ownerTR, model, fireInfo.eBoneType) : nullptr;
    if (!bone) return;
    boneTR = bone;
    if (!fireInfo.IsAttachType()) return;
    GetObject()->SetParent(bone);
    GetTransform().SetLocalPosition(Vector3::zero);
}
