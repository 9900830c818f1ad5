#include "presentation/sound/SoundMgr.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "battle/combat/FireSoundInfo.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/Sound.h"
#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Format.h"
#include "presentation/sound/SoundObj.h"

DESCRIBE_COMPONENT(SoundMgr, SingletonComponent<SoundMgr>, FIELDS())

void SoundMgr::AwakeInstance() {
    if (!GetComponent<AudioListener>()) GetObject()->AddComponent<AudioListener>();
    DataStorage::Sound::LoadBGMMute();
    _bgmAudioSource = SceneObject::Create("BGM", GetObject())->AddComponent<AudioSource>();
    _bgmAudioSource->playOnStart = false;
    _bgmAudioSource->loop = true;
    _bgmAudioSource->isMusic = true;
    _bgmAudioSource->mute = _isMute_BGM;
    _bgmAudioSource->volume = _volume_BGM;
    _effectSoundContainer = MakeContainer("EffectSoundContainer");
    _voiceContainer = MakeContainer("VoiceContainer");
}

Ref<SceneObject> SoundMgr::MakeContainer(const char* name) {
    const Ref<SceneObject> existing = GetObject()->FindChild(name);
    return existing ? existing : SceneObject::Create(name, GetObject());
}

// ---- Music ----

void SoundMgr::PlayBGM(const std::string& path, bool repeat, float fadeTime, float fadeInTime) {
    if (path.empty()) return StopBGM(0);
    _bgmRepeat = repeat;
    if (!_bgmAudioSource || path == _reservedBGMPath) return;
    if (path == _curBGMPath) {
        if (!_bgmFadeOutProcess.IsRunning()) return;
        StopRoutine(_bgmFadeOutProcess);
        _reservedBGMPath.clear();
        return StartRoutine(_bgmFadeInProcess, OnProcess_FadeInBGM(fadeInTime));
    }
    _reservedBGMPath = path;
    if (_isMute_BGM) return;
    if (_bgmAudioSource->clip)
        OnFadeOutBGM(fadeTime, true, fadeInTime);
    else
        LoadReservedBGM(fadeInTime);
}

void SoundMgr::PlayBGM(const Ref<AudioClip>& clip, bool repeat, float fadeTime, float fadeInTime) {
    if (!clip) return StopBGM(1);
    _bgmRepeat = repeat;
    if (_isMute_BGM || !_bgmAudioSource || clip == _curBgmClip || clip == _bgmAudioSource->clip) return;
    _curBgmClip = clip;
    if (_bgmAudioSource->clip)
        OnFadeOutBGM(fadeTime, true, fadeInTime);
    else
        OnLoadCompleteBGM(clip, fadeInTime);
}

void SoundMgr::StopBGM(float fadeTime) {
    if (_bgmAudioSource && _bgmAudioSource->clip) OnFadeOutBGM(fadeTime, false, 0);
    _reservedBGMPath.clear();
    _curBGMPath.clear();
}

// The title music has no path: whatever is asked for later takes its place.
void SoundMgr::PlayBGM_Intro() {
    DataStorage::Sound::LoadBGMVolume();
    if (_isMute_BGM) return;
    StopBGM(0);
    _bgmRepeat = true;
    const Ref<AudioClip> clip =
        ResourceMgr::Instance()->LoadResource<AudioClip>(ResourceType::BGM, INTRO_BGM_NAME);
    if (clip) OnLoadCompleteBGM(clip, 0);
}

float SoundMgr::GetBGMLoudness() const {
    if (_curBGMPath.empty()) return _volume_BGM;  // the title's music plays before there are tables
    return _volume_BGM * GameDB::Instance()->GetSoundVolume(GDE_SoundType::BGM, GDE_ActorGradeType::Player);
}

// Music fades in the player's own time, also while the game stands still. A frame that loaded something is long,
// and must not be heard as a jump.
static float FadeStep(float fadeTime) { return std::min(Time::UnscaledDeltaTime(), 0.1f) / fadeTime; }

void SoundMgr::OnFadeOutBGM(float fadeTime, bool loadNext, float fadeInTime) {
    StopRoutine(_bgmFadeInProcess);
    StopRoutine(_bgmFadeOutProcess);
    if (fadeTime > 0)
        return StartRoutine(_bgmFadeOutProcess, OnProcess_FadeOutBGM(fadeTime, loadNext, fadeInTime));
    UnloadBGM();
    if (loadNext) LoadReservedBGM(fadeInTime);
}

Routine SoundMgr::OnProcess_FadeOutBGM(float fadeTime, bool loadNext, float fadeInTime) {
    const float start = _bgmAudioSource->volume;
    for (float factor = 0; factor < 1;) {
        factor = Math::Clamp01(factor + FadeStep(fadeTime));
        _bgmAudioSource->volume = Math::Lerp(start, 0, factor);
        co_await NextFrame();
    }
    UnloadBGM();
    if (loadNext) LoadReservedBGM(fadeInTime);
    _bgmFadeOutProcess = nullptr;
}

void SoundMgr::LoadReservedBGM(float fadeInTime) {
    if (_reservedBGMPath.empty()) {
        if (_curBgmClip) OnLoadCompleteBGM(_curBgmClip, fadeInTime);
        return;
    }
    _curBgmClip = nullptr;
    Ref<AudioClip> clip;
    if (CachedBgmClipName == _reservedBGMPath) {
        clip = CachedBgmClip;
        CachedBgmClip = nullptr;
        CachedBgmClipName.clear();
    } else {
        clip = ResourceMgr::Instance()->LoadAsset<AudioClip>(AssetBundleType::BGM, _reservedBGMPath,
                                                             {ResExtension::BGM});
    }
    if (!clip && Log::IsDebugBuild())
        Log::Error(
            FormatText("SoundMgr::LoadReservedBGM Invalid bgm Error !! BGMPath : {0}", _reservedBGMPath));
    OnLoadCompleteBGM(clip, fadeInTime);
}

void SoundMgr::OnLoadCompleteBGM(const Ref<AudioClip>& clip, float fadeInTime) {
    UnloadBGM();
    if (clip) {
        _bgmAudioSource->loop = _bgmRepeat;
        _bgmAudioSource->clip = clip;
        _bgmAudioSource->volume = 0;
        _bgmAudioSource->Play();
    }
    _curBGMPath = std::exchange(_reservedBGMPath, {});
    StopRoutine(_bgmFadeInProcess);
    StartRoutine(_bgmFadeInProcess, OnProcess_FadeInBGM(fadeInTime));
}

Routine SoundMgr::OnProcess_FadeInBGM(float fadeTime) {
    const float start = _bgmAudioSource->volume;
    for (float factor = 0; fadeTime > 0 && factor < 1;) {
        factor = Math::Clamp01(factor + FadeStep(fadeTime));
        _bgmAudioSource->volume = Math::Lerp(start, GetBGMLoudness(), factor);
        co_await NextFrame();
    }
    _bgmAudioSource->volume = GetBGMLoudness();
    _bgmFadeInProcess = nullptr;
}

void SoundMgr::UnloadBGM() {
    if (!_bgmAudioSource || !_bgmAudioSource->clip) return;
    _bgmAudioSource->Stop();
    const Ref<AudioClip> clip = std::exchange(_bgmAudioSource->clip, nullptr);
    if (clip != CachedBgmClip) UnloadClip(clip);
    _curBGMPath.clear();
}

void SoundMgr::CacheBGM(const std::string& path) {
    // The cache and the source can hold the same clip.
    if (CachedBgmClip && (!_bgmAudioSource || CachedBgmClip != _bgmAudioSource->clip))
        UnloadClip(CachedBgmClip);
    CachedBgmClipName.clear();
    CachedBgmClip =
        ResourceMgr::Instance()->LoadAsset<AudioClip>(AssetBundleType::BGM, path, {ResExtension::BGM});
    if (CachedBgmClip) CachedBgmClipName = path;
}

// From a bundle, or from what ships with the program.
void SoundMgr::UnloadClip(const Ref<AudioClip>& clip) {
    ResourceMgr::Instance()->UnloadAsset(clip);
    ResourceMgr::Instance()->UnloadResource(clip);
}

void SoundMgr::SetBGMMute(bool mute) {
    if (mute == _isMute_BGM) return;
    _isMute_BGM = mute;
    if (!_bgmAudioSource) return;
    _bgmAudioSource->mute = mute;
    if (!mute) return LoadReservedBGM(0);
    StopRoutine(_bgmFadeOutProcess);  // its end would load music that nobody hears
    StopRoutine(_bgmFadeInProcess);
    if (_reservedBGMPath.empty()) _reservedBGMPath = _curBGMPath;
    UnloadBGM();
}

void SoundMgr::SetBGMVolume(float volume) {
    if (volume == _volume_BGM) return;
    _volume_BGM = volume;
    if (_bgmAudioSource && !_bgmFadeInProcess.IsRunning() && !_bgmFadeOutProcess.IsRunning())
        _bgmAudioSource->volume = GetBGMLoudness();
}

// ---- Sounds ----

bool SoundMgr::IsOggType(UISoundType type) {
    return type == UISoundType::LevelUP || type == UISoundType::Guide_Quest_Clear ||
           type == UISoundType::Get_Item_1 || type == UISoundType::Get_Item_2 ||
           type == UISoundType::Boss_Ready;
}

void SoundMgr::PlayUISound(UISoundType type) { PlayUISound(UISound::GetName(type), IsOggType(type)); }

void SoundMgr::PlayUISound(const std::string& name, bool isOgg) {
    if (isMute_Effect || volume_Effect <= 0 || name.empty()) return;
    if (!*LoadTaskMgr::_isPassedDownloadBundle) return;  // the boxes of the start have no sounds yet
    const Ref<AudioClip> clip = ResourceMgr::Instance()->LoadUIAudioClip(name, isOgg);
    if (!clip) return;
    if (const Ref<SoundObj> sound = TakeSound(name, volume_Effect)) sound->Play(clip);
}

void SoundMgr::StopUISound() {
    if (_soundObj) _soundObj->Stop();
}

void SoundMgr::PlayEffect(const FireSoundInfo& info) {
    if (isMute_Game_Effect || volume_Game_Effect <= 0 || info.sSouneName.empty()) return;
    const Ref<AudioClip> clip = ResourceMgr::Instance()->LoadEffectAudioClip(
        info.eSoundAssetBundleType, info.sSouneName, info.sActorBundle);
    if (!clip) return;
    const float volume = info.volume * GameDB::Instance()->GetSoundVolume(info._sndType, info._actorGrade) *
                         volume_Game_Effect;
    if (const Ref<SoundObj> sound = TakeSound(info.sSouneName, volume))
        sound->Play(clip);
    else
        ResourceMgr::Instance()->RemoveEffectAudioClipToPool(info.sSouneName);
}

Ref<SoundObj> SoundMgr::TakeSound(const std::string& name, float volume) {
    const Ref<SoundObj> sound = ResourceMgr::Instance()->LoadSoundComponent();
    if (!sound) return nullptr;
    _soundObj = sound;
    sound->SoundName = name;
    sound->GetObject()->SetActive(true);
    sound->callbackStop = Bind<&SoundMgr::OnEvent_EffectSoundStop>(this);
    sound->GetObject()->SetParent(_effectSoundContainer);
    sound->SetVolume(volume);
    return sound;
}

void SoundMgr::OnEvent_EffectSoundStop(Ref<SoundObj> sound) {
    ResourceMgr::Instance()->UnloadSoundComponent(sound);
}
