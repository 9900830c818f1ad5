#pragma once

#include "engine/Component.h"
#include "engine/sound/AudioClip.h"

namespace engine {

// Plays one clip at a time. It goes by real time, whatever the time scale, and stops when its object is
// deactivated. All of this holds without a sound device too.
class AudioSource final : public Component {
    DESCRIBED_COMPONENT
public:
    void Play();  // from the beginning; nothing without a clip
    void Stop();
    bool IsPlaying() const;

    Ref<AudioClip> GetClip() const { return clip; }
    void SetClip(const Ref<AudioClip>& newClip);  // another clip stops the old one
    float GetVolume() const { return volume; }
    void SetVolume(float newVolume);              // 0 to 1
    bool IsMuted() const { return mute; }
    void SetMuted(bool on);                       // goes on playing, unheard
    bool IsLooping() const { return loop; }
    void SetLooping(bool on);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class SoundDevice;

    Ref<AudioClip> clip;
    float volume = 1;
    bool mute = false;
    bool loop = false;
    bool playOnStart = true;  // with its clip, whenever it is enabled
    // Long pieces: read while they play, not unpacked first. Only one of them sounds at a time.
    bool isMusic = false;

    float startedAt = -1;     // real time; below 0 while silent
    int channel = -1;         // of the device
};

// Marks where the scene is heard from. All sound is flat, so it only has to exist.
class AudioListener final : public Component {
    DESCRIBED_COMPONENT
};

}  // namespace engine
