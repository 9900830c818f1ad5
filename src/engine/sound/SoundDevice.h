#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"

namespace engine {

class AudioSource;

// What makes the sources heard. Without sound hardware, or when it is told to be silent, everything runs on
// just the same, and tests ask here what would be heard.
class SoundDevice {
public:
    struct Sound {
        std::string clip;
        float volume;  // 0 when muted
        bool loop;
    };

    // Opens the machine's device; false when there is none.
    static bool Open();
    static void Close();
    static bool IsSilent();

    // All sources that play now, in the order in which they began.
    static std::vector<Sound> Playing();
    static bool IsPlaying(std::string_view clip);
};

}  // namespace engine
