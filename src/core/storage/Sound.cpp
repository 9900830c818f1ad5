#include "core/storage/Sound.h"

#include "engine/platform/Preferences.h"
#include "presentation/sound/SoundMgr.h"

namespace DataStorage {
namespace {

void SaveVolume(const char* key, float volume) {
    Preferences::SetFloat(key, volume);
    Preferences::Save();
}

}  // namespace

float Sound::LoadBGMVolume() {
    const Ref<SoundMgr> sounds = SoundMgr::Instance();
    sounds->SetBGMVolume(Preferences::GetFloat(KEY_BGM_VOLUME, Default_Volume));
    return sounds->volume_BGM();
}

float Sound::LoadEffectVolume() {
    return SoundMgr::Instance()->volume_Effect = Preferences::GetFloat(KEY_FX_SOUND_VOLUME, Default_Volume);
}

float Sound::LoadGameEffectVolume() {
    return SoundMgr::Instance()->volume_Game_Effect =
               Preferences::GetFloat(KEY_FX_GAME_SOUND_VOLUME, Default_Volume);
}

bool Sound::LoadBGMMute() {
    const Ref<SoundMgr> sounds = SoundMgr::Instance();
    sounds->SetBGMMute(LoadSwitch(KEY_BGM_MUTE, false));
    return sounds->isMute_BGM();
}

bool Sound::LoadEffectMute() {
    return SoundMgr::Instance()->isMute_Effect = LoadSwitch(KEY_FX_SOUND_MUTE, false);
}

bool Sound::LoadGameEffectMute() {
    return SoundMgr::Instance()->isMute_Game_Effect = LoadSwitch(KEY_FX_GAME_SOUND_MUTE, false);
}

void Sound::SaveBGMVolume(float volume) { SaveVolume(KEY_BGM_VOLUME, volume); }
void Sound::SaveEffectVolume(float volume) { SaveVolume(KEY_FX_SOUND_VOLUME, volume); }
void Sound::SaveGameEffectVolume(float volume) { SaveVolume(KEY_FX_GAME_SOUND_VOLUME, volume); }

void Sound::SaveBGMMute(bool mute) {
    SaveSwitch(KEY_BGM_MUTE, mute);
    SoundMgr::Instance()->SetBGMMute(mute);
    Preferences::Save();
}

void Sound::SaveEffectMute(bool mute) {
    SaveSwitch(KEY_FX_SOUND_MUTE, mute);
    SoundMgr::Instance()->isMute_Effect = mute;
    Preferences::Save();
}

void Sound::SaveGameEffectMute(bool mute) {
    SaveSwitch(KEY_FX_GAME_SOUND_MUTE, mute);
    SoundMgr::Instance()->isMute_Game_Effect = mute;
    Preferences::Save();
}

void Sound::Load() {
    LoadBGMVolume();
    LoadEffectVolume();
    LoadGameEffectVolume();
    LoadBGMMute();
    LoadEffectMute();
    LoadGameEffectMute();
}

void Sound::Reset() {
    SaveBGMVolume(Default_Volume);
    SaveEffectVolume(Default_Volume);
    SaveGameEffectVolume(Default_Volume);
    SaveBGMMute(false);
    SaveEffectMute(false);
    SaveGameEffectMute(false);
}

}  // namespace DataStorage
