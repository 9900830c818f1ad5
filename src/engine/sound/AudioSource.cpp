#include "engine/sound/AudioSource.h"

#include "engine/Time.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

DESCRIBE_COMPONENT(AudioSource, Component, FIELDS(clip, volume, mute, loop, playOnStart, isMusic),
                   OPERATIONS(Play, Stop))
DESCRIBE_COMPONENT(AudioListener, Component, FIELDS())

void AudioSource::Play() {
    Stop();
    if (!clip || !IsActiveAndEnabled()) return;
    playing = clip;
    isLooping = loop;
    startedAt = Time::MonotonicTicks();
    isNew = true;
    SoundDevice::Add(*this);
}

void AudioSource::Stop() {
    SoundDevice::Silence(*this);
    playing = nullptr;
}

bool AudioSource::IsPlaying() const {
    if (!playing || playing != clip) return false;
    const double seconds = static_cast<double>(Time::MonotonicTicks() - startedAt) / Time::ticksPerSecond;
    return isLooping || seconds < playing->GetLength();
}

void AudioSource::OnEnable() {
    if (playOnStart) Play();
}

}  // namespace engine
