/*
 * Packs one battle sound into a value and places it at the main camera instead of at the unit that
 * makes it; the overload for an animation event only unpacks the event and forwards to the other.
 */
#include "battle/combat/FireSoundInfo.h"

#include "data/sync/AnimEvent.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

FireSoundInfo FireSoundInfo::GetInfo(const AnimEvent& animEvent, const std::string& actor_bundle,
                                     GDE_SoundType soundtype, GDE_ActorGradeType actorgrade) {
    return GetInfo(animEvent.eSoundAssetBundleType, animEvent.info.sSoundName, actor_bundle, soundtype,
                   actorgrade, animEvent.info._fSoundVolume);
}

FireSoundInfo FireSoundInfo::GetInfo(AssetBundleType sound_asset_bundle_type, const std::string& sSoundName,
                                     const std::string& actorBundle, GDE_SoundType soundtype,
                                     GDE_ActorGradeType actorgrade, float volume) {
    // Without a main camera the position is a default Vector3, and the rest is still filled in.
    const Ref<Camera> camera = Camera::GetMain();
    return {sound_asset_bundle_type,
            sSoundName,
            actorBundle,
            camera ? camera->GetTransform().GetPosition() : Vector3(),
            soundtype,
            actorgrade,
            volume};
}
