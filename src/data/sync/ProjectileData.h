#pragma once

#include "core/Game.h"

#include <span>
#include <string>

#include "data/sync/AnimationTypes.h"
#include "data/sync/VersionedRecord.h"
#include "engine/math/Vector3.h"

// One kind of projectile as it is stored.
struct ProjectileSaveInfo {
    DESCRIBED_RECORD
    std::string sHitEffectName;
    std::string sHitSoundName;
    std::string sFlyType = "DIRECT";
    float fFlySpeed = 5;
    float fRemoveDelayTime = 0.1f;
    std::string sShooterBoneType = "Bip001_Footsteps";  // flies from here
    Vector3 vShooterOffsetPos;
    std::string sVictimBoneType = "Bip001_Spine";  // to here
    Vector3 vVictimOffsetPos;
    bool isTargetForword = true;
    std::string sSoundSyncBundleType = "Common";
    Vector3 vEffectOffsetPos;
    Vector3 vEffectOffsetRot;

    int32_t copy_count = 0;             // further projectiles fired with it
    float copy_time_range = 0.5f;       // seconds over which they are fired
    Vector3 copy_place_range{1, 0, 1};  // how far around the start they appear

    std::string sHitEffectName_second;
    Vector3 vEffectOffsetPos_second;
    Vector3 vEffectOffsetRot_second;
    float fHitEffectDontAdjustmentPosition = 1;
    float fHitEffectDontAdjustmentPosition_second = 1;
    Vector3 vEffectOffsetScale{1, 1, 1};
    Vector3 vEffectOffsetScale_second{1, 1, 1};
    Vector3 vBezierCurveRate{0, 1, 0};  // shape of a BEZIER_CURVE flight
    std::string _hitType = "TARGET_BONE";
    float hitSoundVolume = 1;

    float _scfx_time_execute_trans = 0.2f;  // the camera's shake at the hit; without power there is none
    float _scfx_time_undo_trans = 0.2f;
    float _scfx_shake_power = 0;
    float _scfx_shake_roughness = 1;
    bool _bParam1 = false;  // it shakes without asking whether its owner may

    static std::span<const FieldSince> Additions();
};

// The kind as the game uses it.
struct ProjectileData {
    ProjectileData() = default;
    explicit ProjectileData(ProjectileSaveInfo saved);

    // The ranges within which designers choose.
    static float ClampFlySpeed(float value);
    static float ClampRemoveDelay(float value);
    static int32_t ClampCopyCount(int32_t value);
    static float ClampCopyTimeRange(float value);
    static Vector3 ClampCopyPlaceRange(const Vector3& value);  // flat on the ground

    ProjectileSaveInfo info;
    PROJECTILE_FLY_TYPE eFlyType = PROJECTILE_FLY_TYPE::DIRECT;
    PROJECTILE_HIT_TYPE _hitType = PROJECTILE_HIT_TYPE::TARGET_BONE;
    BONE_TYPE eShooterBoneType = BONE_TYPE::Bip001_Footsteps;
    BONE_TYPE eVictimBoneType = BONE_TYPE::Bip001_Spine;
    AssetBundleType eSoundAssetBundleType = AssetBundleType::SoundCommon;
};
