#pragma once

#include <string>

#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "engine/math/Vector3.h"

struct AnimEvent;

// The request for one visual effect: which, and where on its owner.
struct FireEffectInfo {
    std::string sEffectName;
    BONE_TYPE eBoneType{};  // the footsteps stand for the owner itself
    EFFECT_ATTACH_TYPE eEffectAttachType{};
    EFFECT_FORWARD_TYPE eEffectForwardType{};
    Vector3 vEffectOffsetPos;
    Vector3 vEffectOffsetRot;
    Vector3 vEffectOffsetScale{1, 1, 1};
    bool isInheritOwnerScale = false;  // this and the next three only travel with it
    float fAdjustmentPosition = 0;
    float fModelRadius = 0;
    float fModelScale = 0;
    ANIMEVENT_TYPE eEventType{};
    bool _isSkillGuide = false;  // marks the area of a skill

    // Without an event: no name, once at the spine.
    static FireEffectInfo GetInfo(const DataRef<AnimEvent>& animEvent, float modelRadius, float modelScale);
    static FireEffectInfo GetInfo(const AnimEvent& animEvent, float modelRadius, float modelScale);

    bool IsTargetAttachEffect() const;  // meant for the skill's targets, not for the caster
    bool IsAttachUpdateType() const;    // follows the bone
    bool IsAttachType() const { return IsAttachType(eEffectAttachType); }  // becomes a child of the bone
    static bool IsAttachType(EFFECT_ATTACH_TYPE type);
};
