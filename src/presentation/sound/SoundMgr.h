#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "presentation/sound/UISoundType.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

class SoundObj;
struct FireSoundInfo;

// All that the game lets hear: one piece of music at a time, the sounds of the interface, and those of battles,
// whose loudness depends on who makes them. The options set volumes and mutes.
class SoundMgr : public SingletonComponent<SoundMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* INTRO_BGM_NAME = "BGM_Title";
    static constexpr float BGM_DEFAULT_FADE_TIME = 1;
    static constexpr float BGM_DEFAULT_FADEIN_TIME = 1;

    // ---- Music ----

    // Fades out what plays and then begins. What plays already goes on, and comes back if it was just giving way to
    // another piece. While music is muted it waits.
    void PlayBGM(const std::string& path, bool repeat, float fadeTime = BGM_DEFAULT_FADE_TIME,
                 float fadeInTime = BGM_DEFAULT_FADEIN_TIME);
    void PlayBGM(const Ref<AudioClip>& clip, bool repeat, float fadeTime, float fadeInTime);
    void StopBGM(float fadeTime);
    void PlayBGM_Intro();                    // ships with the program
    void CacheBGM(const std::string& path);  // so that the next change need not load
    // What plays, or is about to: whoever interrupts the music brings this back.
    const std::string& CurBGMPath() const {
        return _reservedBGMPath.empty() ? _curBGMPath : _reservedBGMPath;
    }
    bool isMute_BGM() const { return _isMute_BGM; }
    float volume_BGM() const { return _volume_BGM; }
    void SetBGMMute(bool mute);  // when it ends, what was asked for last begins anew
    void SetBGMVolume(float volume);

    // ---- Sounds ----

    void PlayUISound(UISoundType type);
    void PlayUISound(const std::string& name, bool isOgg);
    void StopUISound();  // the sound that was started last, whatever its kind
    void PlayEffect(const FireSoundInfo& info);
    void PlayVoice(const std::string& /*path*/) {}
    static bool IsOggType(UISoundType type);

    // Sounds that play already keep theirs.
    bool isMute_Effect = false;  // of the interface
    float volume_Effect = 0.9f;
    bool isMute_Game_Effect = false;
    float volume_Game_Effect = 0.9f;
    bool isMute_Voice = false;
    float volume_Voice = 0.9f;

protected:
    void AwakeInstance() override;

private:
    Ref<SceneObject> MakeContainer(const char* name);
    Ref<SoundObj> TakeSound(const std::string& name, float volume);
    void OnEvent_EffectSoundStop(Ref<SoundObj> sound);

    float GetBGMLoudness() const;  // by the options and the sound table
    void OnFadeOutBGM(float fadeTime, bool loadNext, float fadeInTime);
    Routine OnProcess_FadeOutBGM(float fadeTime, bool loadNext, float fadeInTime);
    Routine OnProcess_FadeInBGM(float fadeTime);
    void LoadReservedBGM(float fadeInTime);
    void OnLoadCompleteBGM(const Ref<AudioClip>& clip, float fadeInTime);
    void UnloadBGM();
    void UnloadClip(const Ref<AudioClip>& clip);

    Ref<AudioClip> CachedBgmClip;
    std::string CachedBgmClipName;
    Ref<SoundObj> _soundObj;  // started last
    Ref<SceneObject> _voiceContainer;
    Ref<SceneObject> _effectSoundContainer;
    Ref<AudioSource> _bgmAudioSource;
    bool _isMute_BGM = false;
    float _volume_BGM = 0.9f;
    bool _bgmRepeat = false;
    std::string _curBGMPath;
    Ref<AudioClip> _curBgmClip;    // asked for by itself, not by a path
    std::string _reservedBGMPath;  // comes after the fade-out, or when music is no longer muted
    RoutineHandle _bgmFadeOutProcess;
    RoutineHandle _bgmFadeInProcess;
};
