#include "data/sync/ProjectileData.h"

#include "engine/math/Math.h"

DESCRIBE(ProjectileSaveInfo, sHitEffectName, sHitSoundName, sFlyType, fFlySpeed, fRemoveDelayTime,
         sShooterBoneType, vShooterOffsetPos, sVictimBoneType, vVictimOffsetPos, isTargetForword,
         sSoundSyncBundleType, vEffectOffsetPos, vEffectOffsetRot, copy_count, copy_time_range,
         copy_place_range, sHitEffectName_second, vEffectOffsetPos_second, vEffectOffsetRot_second,
         fHitEffectDontAdjustmentPosition, fHitEffectDontAdjustmentPosition_second, vEffectOffsetScale,
         vEffectOffsetScale_second, vBezierCurveRate, _hitType, hitSoundVolume, _scfx_time_execute_trans,
         _scfx_time_undo_trans, _scfx_shake_power, _scfx_shake_roughness, _bParam1)

// Files of versions 5 and 6 hold something else from the scales on.
std::span<const FieldSince> ProjectileSaveInfo::Additions() {
    static constexpr FieldSince additions[] = {
        {"sSoundSyncBundleType", 2},
        {"copy_count", 3},
        {"sHitEffectName_second", 4},
        {"fHitEffectDontAdjustmentPosition", 5},
        {"vEffectOffsetScale", 7},
        {"vBezierCurveRate", 8},
        {"_hitType", 9},
        {"hitSoundVolume", 10},
        {"_scfx_time_execute_trans", 11},
    };
    return additions;
}

ProjectileData::ProjectileData(ProjectileSaveInfo saved)
    : info(std::move(saved)), eFlyType(ProjectileFlyType::TypeToEnum(info.sFlyType)),
      _hitType(ProjectileHitType::TypeToEnum(info._hitType)),
      eShooterBoneType(BoneType::TypeToEnum(info.sShooterBoneType)),
      eVictimBoneType(BoneType::TypeToEnum(info.sVictimBoneType)),
      eSoundAssetBundleType(SoundSyncBundleType::GetAssetBundleType(
          SoundSyncBundleType::TypeToEnum(info.sHitSoundName, info.sSoundSyncBundleType, ""))) {}

float ProjectileData::ClampFlySpeed(float value) { return Math::Clamp(value, 1.0f, 40.0f); }
float ProjectileData::ClampRemoveDelay(float value) { return Math::Clamp(value, 0.0f, 0.5f); }
int32_t ProjectileData::ClampCopyCount(int32_t value) { return Math::Clamp(value, 0, 5); }
float ProjectileData::ClampCopyTimeRange(float value) { return Math::Clamp(value, 0.1f, 1.0f); }

Vector3 ProjectileData::ClampCopyPlaceRange(const Vector3& value) {
    return {Math::Clamp(value.x, 0.0f, 5.0f), 0, Math::Clamp(value.z, 0.0f, 10.0f)};
}
