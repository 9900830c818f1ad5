#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

// Plays one sound and then reports back. SoundMgr takes it from the object pool and returns it there.
class SoundObj : public Component {
    DESCRIBED_COMPONENT
public:
    Callback<void(Ref<SoundObj>)> callbackStop;  // once, when the sound ends or is stopped
    std::string SoundName;                       // under which an effect sound is counted

    void Play(const Ref<AudioClip>& clip);
    void Stop();
    float volume() const;
    void SetVolume(float value);

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    Ref<AudioSource> soundTarget;
    bool _playing = false;
    float _expireTime = 0;  // in real time, so that sounds end whatever the game's speed is
};
