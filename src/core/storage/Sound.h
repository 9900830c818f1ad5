#pragma once

#include "core/storage/IDataStorage.h"

namespace DataStorage {

// Volumes and mutes. SoundMgr owns the live values; loading hands the stored one to it and answers what it
// made of it.
class Sound : public IDataStorage {
public:
    static constexpr const char* KEY_BGM_VOLUME = "option_bgm_volume";
    static constexpr const char* KEY_FX_SOUND_VOLUME = "option_effect_volume";  // of the interface
    static constexpr const char* KEY_FX_GAME_SOUND_VOLUME = "option_game_effect_volume";
    static constexpr const char* KEY_BGM_MUTE = "option_bgm_mute";
    static constexpr const char* KEY_FX_SOUND_MUTE = "option_effect_mute";
    static constexpr const char* KEY_FX_GAME_SOUND_MUTE = "option_game_effect_mute";
    static constexpr float Default_Volume = 1;

    static float LoadBGMVolume();
    static float LoadEffectVolume();
    static float LoadGameEffectVolume();
    static bool LoadBGMMute();
    static bool LoadEffectMute();
    static bool LoadGameEffectMute();

    // Only stored: whoever moves the slider sets the sound himself.
    static void SaveBGMVolume(float volume);
    static void SaveEffectVolume(float volume);
    static void SaveGameEffectVolume(float volume);
    // Stored and set.
    static void SaveBGMMute(bool mute);
    static void SaveEffectMute(bool mute);
    static void SaveGameEffectMute(bool mute);

    void Load() override;
    void Reset() override;
};

}  // namespace DataStorage
