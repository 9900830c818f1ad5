#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Object.h"

namespace engine {
class AudioClip;
}

// A loaded effect sound: who plays it, and how many battles' worth of preparation keep it.
struct EffectSoundClipData {
    std::string BundleName;
    int32_t Ref = 0;
    int32_t dontDestroy = 0;
    engine::Ref<AudioClip> audioClip;
};
