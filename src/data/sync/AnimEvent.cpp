#include "data/sync/AnimEvent.h"

DESCRIBE(AnimEventSaveInfo, sAnimState, timeTotal, timeHit, normalHitRatio, sEventType, sEffectName,
         vEffectOffsetPos, vEffectOffsetRot, sSoundName, sBoneType, isInheritOwnerScale, sEffectAttachType,
         sEffectForwardType, sProjectileName, sSoundSyncBundleType, _scfx_time_execute_trans,
         _scfx_time_undo_trans, _scfx_time_keep, _scfx_zoom_size, _scfx_shake_power, _scfx_speed,
         fAdjustmentPosition, vEffectOffsetScale, IsActiveBoneAnimation, isSkillGuide, isFovContorl,
         _scfx_fov_size, _scfx_shake_roughness, isActiveMotionBlur, _screenEffectActive, _cacheCount,
         _allowBeOverriden, _fParam1, _fParam2, _bParam1, _iParam1, _fSoundVolume)

std::span<const FieldSince> AnimEventSaveInfo::Additions() {
    static constexpr FieldSince additions[] = {
        {"isSkillGuide", 2},
        {"isFovContorl", 3},
        {"_scfx_shake_roughness", 4},
        {"isActiveMotionBlur", 5},
        {"_screenEffectActive", 6},
        {"_cacheCount", 7},
        {"_allowBeOverriden", 8},
        {"_fParam1", 9},
        {"_fParam2", 10},
        {"_iParam1", 11},
        {"_fSoundVolume", 12},
    };
    return additions;
}

AnimEvent::AnimEvent(ANIM_STATE state, AnimEventSaveInfo saved)
    : eAnimState(state), info(std::move(saved)), eEventType(AnimEventType::TypeToEnum(info.sEventType)),
      eBoneType(BoneType::TypeToEnum(info.sBoneType)),
      eEffectAttachType(EffectAttachType::TypeToEnum(info.sEffectAttachType)),
      eEffectForwardType(EffectForwardType::TypeToEnum(info.sEffectForwardType)),
      eSoundAssetBundleType(SoundSyncBundleType::GetAssetBundleType(
          SoundSyncBundleType::TypeToEnum(info.sSoundName, info.sSoundSyncBundleType, ""))) {}
