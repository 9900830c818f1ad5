/*
 * Plays one clip on soundTarget until real time passes its expiry or Stop is called, then hands
 * itself to callbackStop.
 */
#include "presentation/sound/SoundObj.h"

#include "assets/ResourceMgr.h"
#include "engine/Time.h"
#include "engine/sound/AudioSource.h"

DESCRIBE_COMPONENT(SoundObj, Component, FIELDS(soundTarget))

void SoundObj::Play(const Ref<AudioClip>& clip) {
    soundTarget->clip = clip;
    if (!clip) return;
    // A 3 second clip started at 10 expires at 13.5; the extra half second keeps Stop from cutting
    // the tail.
    _expireTime = Time::RealSinceStart() + clip->GetLength() + 0.5f;
    soundTarget->Play();
    _playing = true;
}

void SoundObj::Stop() {
    if (!_playing) return;
    // Cleared first, so that a Stop from within the callback does nothing.
    _playing = false;
    if (soundTarget->clip) {
        soundTarget->Stop();
        ResourceMgr::Instance()->RemoveEffectAudioClipToPool(SoundName);
        soundTarget->clip = nullptr;
    }
    // Last, since the receiver may put this object back into the pool, and OnDisable then clears
    // the callback.
    callbackStop(Ref<SoundObj>(this));
}

void SoundObj::OnUpdate() {
    if (_playing && Time::RealSinceStart() >= _expireTime) Stop();
}

void SoundObj::OnDisable() {
    _playing = false;
    callbackStop = nullptr;
    if (soundTarget) soundTarget->clip = nullptr;
}

float SoundObj::volume() const { return soundTarget->volume; }

void SoundObj::SetVolume(float value) { soundTarget->volume = value; }
