/*
 * Declares the single access point for music, interface sounds, effects and voices. Music state is
 * private and changes through setters, while the mutes and volumes of the other groups are public
 * fields that callers write directly. Music can be named by path or handed over as a clip.
 */
#pragma once

#include <string>

#include "core/SingletonComponent.h"
#include "presentation/UISoundType.h"

namespace engine {
class AudioClip;
}

class SoundObj;
struct FireSoundInfo;

// Music and sounds. Options set volumes and mutes; equal values change nothing.
class SoundMgr : public SingletonComponent<SoundMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* INTRO_BGM_NAME = "BGM_Title";
    static constexpr float BGM_DEFAULT_FADE_TIME = 1;
    static constexpr float BGM_DEFAULT_FADEIN_TIME = 1;

    // ---- Music ----

    void PlayBGM(const std::string& path, bool repeat, float fadeTime = BGM_DEFAULT_FADE_TIME,
                 float fadeInTime = BGM_DEFAULT_FADEIN_TIME);  // nothing when it plays already
    // Has no default fades, unlike the overload with a path, so callers with a clip must pass both
    // times.
    void PlayBGM(const Ref<AudioClip>& clip, bool repeat, float fadeTime, float fadeInTime);
    void StopBGM(float fadeTime);
    void PlayBGM_Intro();                    // ships with the program
    void CacheBGM(const std::string& path);  // so that the next change need not load
    const std::string& CurBGMPath() const { return _curBGMPath; }
    bool isMute_BGM() const { return _isMute_BGM; }
    float volume_BGM() const { return _volume_BGM; }
    void SetBGMMute(bool mute);
    void SetBGMVolume(float volume);

    // ---- Sounds ----

    void PlayUISound(UISoundType type);
    // The caller must say whether the sound is an ogg; for a UISoundType, IsOggType answers that.
    void PlayUISound(const std::string& name, bool isOgg);
    void StopUISound();
    void PlayEffect(const FireSoundInfo& info);
    void PlayVoice(const std::string& path);
    // Static, so it can be asked without an instance.
    static bool IsOggType(UISoundType type);

    // Each group has its own mute beside its volume, so muting does not lose the volume that was
    // set.
    bool isMute_Effect = false;  // of the interface
    float volume_Effect = 0.9f;
    bool isMute_Game_Effect = false;
    float volume_Game_Effect = 0.9f;
    bool isMute_Voice = false;
    float volume_Voice = 0.9f;

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    // Empty until music has been set, so CurBGMPath() can return an empty string.
    std::string _curBGMPath;
    bool _isMute_BGM = false;
    float _volume_BGM = 0.9f;
};
