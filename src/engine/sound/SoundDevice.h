#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Object.h"

namespace engine {

class AudioClip;
class AudioSource;

// What makes the sources heard. Until it is opened, and on machines without sound, everything runs on just
// the same; what would be heard can always be asked here.
class SoundDevice {
public:
    // False when the machine has none; the log says why.
    static bool Open();
    static void Close();
    static void SetPaused(bool paused);  // silence, and then on from there

    struct Sound {
        std::string clip;  // its name
        float volume;      // 0 while muted
        bool loop;
    };
    // All that play now, in the order in which they began.
    static std::vector<Sound> Playing();
    static bool IsPlaying(std::string_view clip);

    // Takes some milliseconds, which the first time that it is heard then needs no more. Not for music.
    static void Unpack(AudioClip& clip);

private:
    friend class AudioClip;
    friend class AudioSource;

    static void Add(AudioSource& source);
    static void Silence(AudioSource& source);
    static void Forget(AudioClip& clip);
    static void Update();
    static void Begin(AudioSource& source);
    static bool IsDoubled(const AudioSource& source);
    static bool isInFrame;
};

}  // namespace engine
