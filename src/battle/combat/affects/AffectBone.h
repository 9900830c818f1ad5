#pragma once

#include "battle/combat/AffectTypes.h"
#include "battle/combat/effects/FXElement.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "engine/world/Component.h"

// The look of an affect: an effect on a bone of its unit that lives and moves with the affect.
class AffectBone : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone, float model_scale,
              bool isActorPause, const FireEffectInfo& info);
    void Update_Impl(float dt);
    void SetPause(bool pause) { fxElement.SetPause(pause); }
    BONE_TYPE GetBoneType() const;  // that AttachTo stands for

    Affect_Bone AttachTo = Affect_Bone::FootStep;
    BONE_TYPE eBoneType = BONE_TYPE::Bip001_Footsteps;
    bool IsInheritParentScale = true;
    EFFECT_ATTACH_TYPE eEffectAttachType = EFFECT_ATTACH_TYPE::ONCE_POSITION;
    EFFECT_FORWARD_TYPE eEffectForeardType = EFFECT_FORWARD_TYPE::ACTOR;
    bool _bIsUniqueEffect = false;  // takes the place of another unique one in its slot
    float fAdjustmentPosition = 1;

protected:
    void OnCreate() override;

private:
    void OnReturnToPool(const Ref<SceneObject>& leaving);
    void MoveToNewModel();

    Ref<SceneObject> ownerTR;
    Ref<SceneObject> boneTR;
    bool seeksBone = false;
    FireEffectInfo fireInfo;
    FXElement fxElement;
};
