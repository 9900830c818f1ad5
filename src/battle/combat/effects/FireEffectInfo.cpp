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
    return {.sEffectName = saved.sEffectName,
            .eBoneType = animEvent.eBoneType,
            .eEffectAttachType = animEvent.eEffectAttachType,
            .eEffectForwardType = animEvent.eEffectForwardType,
            .vEffectOffsetPos = saved.vEffectOffsetPos,
            .vEffectOffsetRot = saved.vEffectOffsetRot,
            .vEffectOffsetScale = saved.vEffectOffsetScale,
            .isInheritOwnerScale = saved.isInheritOwnerScale,
            .fAdjustmentPosition = saved.fAdjustmentPosition,
            .fModelRadius = modelRadius,
            .fModelScale = modelScale,
            .eEventType = animEvent.eEventType,
            ._isSkillGuide = saved.isSkillGuide};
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
