#include "battle/combat/effects/FireEffectInfo.h"

#include "data/sync/AnimEvent.h"

using Attach = EFFECT_ATTACH_TYPE;

FireEffectInfo FireEffectInfo::GetInfo(const DataRef<AnimEvent>& animEvent, float modelRadius,
                                       float modelScale) {
    if (animEvent) return GetInfo(*animEvent, modelRadius, modelScale);
    return {.eBoneType = BONE_TYPE::Bip001_Spine, .fModelRadius = modelRadius, .fModelScale = modelScale};
}

FireEffectInfo FireEffectInfo::GetInfo(const AnimEvent& animEvent, float modelRadius, float modelScale) {
    const AnimEventSaveInfo& saved = animEvent.info;
    return GetInfo(saved.sEffectName, animEvent.eBoneType, saved.isInheritOwnerScale,
                   animEvent.eEffectAttachType, animEvent.eEffectForwardType, saved.vEffectOffsetPos,
                   saved.vEffectOffsetRot, saved.vEffectOffsetScale, saved.fAdjustmentPosition, modelRadius,
                   modelScale, animEvent.eEventType, saved.isSkillGuide);
}

FireEffectInfo FireEffectInfo::GetInfo(const std::string& name, BONE_TYPE bone, bool isInheritOwnerScale,
                                       Attach attachType, EFFECT_FORWARD_TYPE forwardType,
                                       const Vector3& offsetPos, const Vector3& offsetRot,
                                       const Vector3& offsetScale, float adjustmentPosition,
                                       float modelRadius, float modelScale, ANIMEVENT_TYPE eventType,
                                       bool isSkillGuide) {
    return {.sEffectName = name,
            .eBoneType = bone,
            .eEffectAttachType = attachType,
            .eEffectForwardType = forwardType,
            .vEffectOffsetPos = offsetPos,
            .vEffectOffsetRot = offsetRot,
            .vEffectOffsetScale = offsetScale,
            .isInheritOwnerScale = isInheritOwnerScale,
            .fAdjustmentPosition = adjustmentPosition,
            .fModelRadius = modelRadius,
            .fModelScale = modelScale,
            .eEventType = eventType,
            ._isSkillGuide = isSkillGuide};
}

bool FireEffectInfo::IsTargetAttachEffect() const {
    return eEffectAttachType >= Attach::TARGET_ONCE_POSITION && eEffectAttachType <= Attach::TARGET_UPDATE;
}

bool FireEffectInfo::IsAttachType(Attach type) {
    return type == Attach::ATTACH || type == Attach::TARGET_ATTACH;
}

bool FireEffectInfo::IsAttachUpdateType() const {
    return eEffectAttachType == Attach::UPDATE || eEffectAttachType == Attach::TARGET_UPDATE;
}
