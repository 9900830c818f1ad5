/*
 * Registers the sound singleton with no described fields and gives its calls their bodies. The
 * calls for music, interface sounds, effects and voices go straight to NotBuilt() and touch no
 * member, so path, mute and volume keep the values from the header.
 */
#include "presentation/SoundMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(SoundMgr, SingletonComponent<SoundMgr>, FIELDS())

void SoundMgr::PlayBGM(const std::string&, bool, float, float) { NotBuilt(); }

void SoundMgr::PlayBGM(const Ref<AudioClip>&, bool, float, float) { NotBuilt(); }

void SoundMgr::StopBGM(float) { NotBuilt(); }

void SoundMgr::PlayBGM_Intro() { NotBuilt(); }

void SoundMgr::CacheBGM(const std::string&) { NotBuilt(); }

void SoundMgr::SetBGMMute(bool) { NotBuilt(); }

void SoundMgr::SetBGMVolume(float) { NotBuilt(); }

void SoundMgr::PlayUISound(UISoundType) { NotBuilt(); }

void SoundMgr::PlayUISound(const std::string&, bool) { NotBuilt(); }

void SoundMgr::StopUISound() { NotBuilt(); }

void SoundMgr::PlayEffect(const FireSoundInfo&) { NotBuilt(); }

void SoundMgr::PlayVoice(const std::string&) { NotBuilt(); }

// The return after NotBuilt() gives the function a value on every path, whatever the type.
bool SoundMgr::IsOggType(UISoundType) {
    NotBuilt();
    return false;
}

void SoundMgr::AwakeInstance() {}

// Nothing has to be prepared, so this reports success at once.
bool SoundMgr::InitInstance() { return true; }

void SoundMgr::ReleaseInstance() {}
