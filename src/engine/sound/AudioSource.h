#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/world/Component.h"

namespace engine {

// Plays one clip at a time, by real time whatever the time scale, until it ends, is stopped, or the source is
// switched off. All of this holds without a sound device too.
class AudioSource final : public Component {
    DESCRIBED_COMPONENT
public:
    void Play();  // from the beginning; nothing without a clip or on a source that is switched off
    void Stop();
    bool IsPlaying() const;

    Ref<AudioClip> clip;      // another one ends the one that plays
    float volume = 1;         // 0 to 1
    bool mute = false;        // goes on playing, unheard
    bool loop = false;        // holds from the next Play on
    bool playOnStart = true;  // plays its clip whenever it is switched on
    // For long pieces: read while they play, not unpacked first. Only the one that began last is heard.
    bool isMusic = false;

protected:
    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    friend class SoundDevice;

    Ref<AudioClip> playing;
    bool isLooping = false;
    int64_t startedAt = 0;  // real time in ticks
    bool isNew = false;     // the device has not begun with it yet
    int channel = -1;       // of the device
};

}  // namespace engine
