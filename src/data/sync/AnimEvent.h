#pragma once

#include "core/Game.h"

#include <span>
#include <string>

#include "data/sync/AnimationTypes.h"
#include "data/sync/VersionedRecord.h"
#include "engine/math/Vector3.h"

// One timed event of an animation as it is stored: an effect, a sound, a hit, a projectile, a change of
// camera, speed or screen. Which fields count depends on its kind.
struct AnimEventSaveInfo {
    DESCRIBED_RECORD
    std::string sAnimState;  // counts only in the oldest files, see AnimSyncIntegratedDataLoader
    float timeTotal = 0;
    float timeHit = 0;  // seconds from the start of the animation to the event
    float normalHitRatio = 0;
    std::string sEventType = "EFFECT";  // an ANIMEVENT_TYPE

    std::string sEffectName;
    Vector3 vEffectOffsetPos;
    Vector3 vEffectOffsetRot;
    std::string sSoundName;
    std::string sBoneType = "Bip001_Footsteps";
    bool isInheritOwnerScale = true;
    std::string sEffectAttachType = "ONCE_POSITION";
    std::string sEffectForwardType = "ACTOR";
    std::string sProjectileName;  // see ProjectileData
    std::string sSoundSyncBundleType = "Actor";

    float _scfx_time_execute_trans = 0.2f;  // a screen effect: seconds to go in, to go back and to stay
    float _scfx_time_undo_trans = 0.2f;
    float _scfx_time_keep = 0.5f;
    float _scfx_zoom_size = 46;
    float _scfx_shake_power = 0;
    float _scfx_speed = 1;  // of the game
    float fAdjustmentPosition = 0;
    Vector3 vEffectOffsetScale{1, 1, 1};
    bool IsActiveBoneAnimation = false;  // turns the camera's bone animation on or off
    bool isSkillGuide = false;           // the effect marks the area of a skill
    bool isFovContorl = false;           // the bone camera sets the field of view, too
    float _scfx_fov_size = 46;
    float _scfx_shake_roughness = 1;
    bool isActiveMotionBlur = false;
    bool _screenEffectActive = false;  // switches a screen effect on or off
    int32_t _cacheCount = 1;           // effects to keep ready
    bool _allowBeOverriden = false;    // a later zoom may take this one's place

    // Darkness, a fade's parameter, or the seconds in which a bone animation gives back position and
    // rotation.
    float _fParam1 = 0;
    float _fParam2 = 0;
    bool _bParam1 = false;  // a screen effect that does not ask whether its owner may have one
    int32_t _iParam1 = 0;
    float _fSoundVolume = 1;

    static std::span<const FieldSince> Additions();
};

// The event as the game uses it. Never changes once its file is read.
struct AnimEvent {
    AnimEvent() = default;
    AnimEvent(ANIM_STATE state, AnimEventSaveInfo saved);

    static std::string_view EventTypeToString(const AnimEvent& event) { return EnumName(event.eEventType); }

    ANIM_STATE eAnimState{};
    AnimEventSaveInfo info;
    ANIMEVENT_TYPE eEventType{};
    BONE_TYPE eBoneType{};
    EFFECT_ATTACH_TYPE eEffectAttachType{};
    EFFECT_FORWARD_TYPE eEffectForwardType{};
    AssetBundleType eSoundAssetBundleType{};
    BONE_TYPE eCameraMoveBone{};
};
