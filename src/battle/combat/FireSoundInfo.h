#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector3.h"

struct AnimEvent;

// One sound of a unit or a projectile. Who makes it, and with what, decides how loud it is.
struct FireSoundInfo {
    AssetBundleType eSoundAssetBundleType{};
    std::string sSouneName;
    std::string sActorBundle;  // where the sounds of that unit lie
    Vector3 vWorldPos;
    GDE_SoundType _sndType{};
    GDE_ActorGradeType _actorGrade{};
    float volume = 1;

    static FireSoundInfo GetInfo(const AnimEvent& animEvent, const std::string& actor_bundle,
                                 GDE_SoundType soundtype, GDE_ActorGradeType actorgrade);
    static FireSoundInfo GetInfo(AssetBundleType sound_asset_bundle_type, const std::string& sSoundName,
                                 const std::string& actorBundle, GDE_SoundType soundtype,
                                 GDE_ActorGradeType actorgrade, float volume);
};
