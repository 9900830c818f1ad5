#include "core/storage/GameOption.h"

#include "core/loading/LoadTaskMgr.h"
#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/space/Camera.h"
#include "engine/space/Quality.h"
#include "engine/space/Shader.h"
#include "lobby/LobbyMgr.h"
#include "net/account/PlayerData.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace DataStorage {
namespace {

constexpr int32_t neverSleep = -1;
constexpr int32_t sleepAsTheDevice = -2;

// The boxes of options that wait for the next start.
void ShowRestartNotice() {
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("msgbox_gameoption_restart_title"),
                                                   Localized("msgbox_gameoption_restart_desc"),
                                                   MessageButtonType::OK, true);
}

}  // namespace

// ---- Start and reset ----

void GameOption::Load() {
    PlayerData::Create();
    LoadLanguage(false);
    LoadSleepTimeOut();
    LoadPushNotice();
    LoadBattleNotice();
    LoadNormalBossSequence();
    LoadSpecialBossSequence();
    LoadSkillSequence();
    *isLowSpecMode_Fixed = LoadLowSpecMode();
    ReflashLowSpecMode();
    LoadHPBarTimer();
    LoadCombatText();
    LoadSkillDirection();
    LoadCombatSkillEffectIcon();
    LoadSkillName();
    LoadSkillThirdTone();
    LoadBasicSortAlign();
    LoadGradeSortAlign();
    LoadBattleSelectTargetMode();
    LoadSkipSeenCine();
    LoadPostEffect();
    LoadPostEffectBloom();
    LoadPostEffectColorCorrection();
    LoadPostEffectVignetting();
    LoadPostEffectChromaticAberration();
    LoadRealtimeShadow();
    SaveQualitySetting(LoadQualitySetting());
    Quality::SetTargetFrameRate(LoadFrameRate());
    LoadUseAutoOption();
    LoadBloomThreshold();
    LoadbloomIntensity();
    LoadCameraShake();
}

void GameOption::Reset() {
    SaveLanguage(LocalizeMgr::Instance()->GetCurSystemLanguageType(), false);
    SaveSleepTimeOut(false);
    SavePushNotice(true);
    SaveBattleNotice(false);
    SaveNormalBossSequence(true);
    SaveSpecialBossSequence(true);
    SaveSkillSequence(true);
    SaveLowSpecMode(false);
    SaveHPBarTimer(false);
    SaveCombatText(true);
    SaveSkillDirection(true);
    SaveCombatSkillEffectIcon(false);
    SaveSkillName(true);
    SaveSkipSeenCine(true);
    SaveBaiscSortAlign(false);
    SaveGradeSortAlign(false);
    SavePlayerRealtimeShadow(true);
    SaveMonsterRealtimeShadow(true);
    SaveQualitySetting(Default_QualitySetting);
    ApplyQualityOptionByLobyyOrNot();
    SaveUseAutoOption(true);
}

// ---- Language, screen ----

::LanguageType GameOption::LanguageType() {
    const ::LanguageType system = LocalizeMgr::Instance()->GetCurSystemLanguageType();
    return ::LanguageType(Preferences::GetInt(KEY_LANGUAGE, ToInt(system)));
}

::LanguageType GameOption::LoadLanguage(bool _force) {
    const ::LanguageType language = LanguageType();
    LocalizeMgr::Instance()->ChangeLocale(language, true, _force);
    return language;
}

void GameOption::SaveLanguage(::LanguageType language, bool notApply) {
    Preferences::SetInt(KEY_LANGUAGE, ToInt(language));
    if (notApply) return;
    // It is stored: after a failure the next start tries again.
    Log::Guarded("switching the language",
                 [&] { LocalizeMgr::Instance()->ChangeLocale(language, true, false); });
}

bool GameOption::LoadSleepTimeOut() {
    const int32_t timeout = Preferences::GetInt(KEY_SLEEP_TIMEOUT, neverSleep);
    Device::SetSleepTimeout(timeout);
    return timeout != neverSleep;
}

void GameOption::SaveSleepTimeOut(bool isOn) {
    const int32_t timeout = isOn ? sleepAsTheDevice : neverSleep;
    Device::SetSleepTimeout(timeout);
    Preferences::SetInt(KEY_SLEEP_TIMEOUT, timeout);
}

// ---- Switches that are only kept ----

#define SWITCH(Name, SaveName, key, otherwise, value)                                                        \
    bool GameOption::Load##Name() { return *value = LoadSwitch(key, otherwise); }                            \
    void GameOption::SaveName(bool isOn) {                                                                   \
        *value = isOn;                                                                                       \
        SaveSwitch(key, isOn);                                                                               \
    }

SWITCH(PushNotice, SavePushNotice, KEY_PUSH_NOTICE, true, isPushNotice)
SWITCH(BattleNotice, SaveBattleNotice, KEY_PUSH_BATTLE_NOTICE, false, isBattleFisnish_Vibrate)
SWITCH(NormalBossSequence, SaveNormalBossSequence, KEY_NORMAL_BOSS_SEQUENCE, true, isNormalBossSequence)
SWITCH(SpecialBossSequence, SaveSpecialBossSequence, KEY_SPECIAL_BOSS_SEQUENCE, true, isSpecialBossSequence)
SWITCH(SkillSequence, SaveSkillSequence, KEY_SKILL_SEQUENCE, true, isSkillSequence)
SWITCH(CameraShake, SaveCameraShake, KEY_CAMERA_SHAKE, true, _Camera_shake)
SWITCH(CombatText, SaveCombatText, KEY_INFLUENCE_SHOW, true, useCombatText)
SWITCH(SkillDirection, SaveSkillDirection, KEY_COMBAT_SKILL_DIRECTION, true, useSkillDirection)
SWITCH(CombatSkillEffectIcon, SaveCombatSkillEffectIcon, KEY_COMBAT_SKILL_ICON_SHOW, false, useSkillIcon)
SWITCH(SkillName, SaveSkillName, KEY_COMBAT_SKILL_NAME_SHOW, true, useSkillName)
SWITCH(SkillThirdTone, SaveSkillThirdTone, KEY_COMBAT_SKILL_THIRD_TONE_SHOW, true, useSkillThirdTone)
SWITCH(BasicSortAlign, SaveBaiscSortAlign, KEY_HERO_SORT_BASIC, false, isBasicAlignSort)
SWITCH(GradeSortAlign, SaveGradeSortAlign, KEY_HERO_SORT_GRADE, false, isGradeAlignSort)
SWITCH(ShowKeyboard, SaveShowKeyboard, KEY_SHOW_KEYBOARD, true, _show_keyboard)
SWITCH(HideEquipInven, SaveHideEquipInven, KEY_HIDE_EQUIP_INVENTORY, false, _hide_equip_inven)

#undef SWITCH

bool GameOption::LoadSkipSeenCine() { return *_Skip_seen_cinie = LoadSwitch(KEY_SKIP_SEEN_CINE, true); }

void GameOption::SaveSkipSeenCine(bool isOn) {
    *_Skip_seen_cinie = isOn;
    SaveSwitch(KEY_SKIP_SEEN_CINE, isOn);
    Preferences::Save();
}

bool GameOption::LoadHPBarTimer() {
    *useHUD_HPBarTimer = false;
    return *showHPBar = LoadSwitch(KEY_HUD_HP_SHOW, true);
}

void GameOption::SaveHPBarTimer(bool isOn) {
    SaveSwitch(KEY_HUD_HP_SHOW, isOn);
    Preferences::Save();
    *showHPBar = isOn;
}

bool GameOption::LoadBattleSelectTargetMode() {
    if (!Preferences::Has(KEY_BATTLE_TARGET_MODE)) return false;
    *_BattleSelectTargetMode = SelectTargetMode(Preferences::GetInt(KEY_BATTLE_TARGET_MODE));
    return true;
}

void GameOption::SaveBattleSelectTargetMode(SelectTargetMode mode) {
    *_BattleSelectTargetMode = mode;
    Preferences::SetInt(KEY_BATTLE_TARGET_MODE, ToInt(mode));
    Preferences::Save();
}

std::string GameOption::LoadHeroClassFilter() {
    return *useHeroInfoClassFilter = Preferences::GetText(KEY_HERO_FILTER_CLASS);
}

void GameOption::SaveHeroClassFilter(const std::string& filter) {
    *useHeroInfoClassFilter = filter;
    Preferences::SetText(KEY_HERO_FILTER_CLASS, filter);
}

std::string GameOption::LoadHeroAttributeFilter() {
    return *useHeroInfoAttributeFilter = Preferences::GetText(KEY_HERO_FILTER_ATTRIBUTE);
}

void GameOption::SaveHeroAttributeFilter(const std::string& filter) {
    *useHeroInfoAttributeFilter = filter;
    Preferences::SetText(KEY_HERO_FILTER_ATTRIBUTE, filter);
}

// ---- Post effects ----

#define EFFECT(Name, key, value)                                                                             \
    bool GameOption::Load##Name() { return *value = LoadSwitch(key, true); }                                 \
    void GameOption::Save##Name(bool isOn) {                                                                 \
        *value = isOn;                                                                                       \
        SaveSwitch(key, isOn);                                                                               \
        ApplyPostEffects();                                                                                  \
    }

EFFECT(PostEffect, KEY_POSTEFFECT, _posteffect)
EFFECT(PostEffectBloom, KEY_POSTEFFECT_BLOOM, _posteffect_bloom)
EFFECT(PostEffectColorCorrection, KEY_POSTEFFECT_COLORCORRECTION, _posteffect_colorcorrection)
EFFECT(PostEffectVignetting, KEY_POSTEFFECT_VIGNETTING, _posteffect_vignetting)
EFFECT(PostEffectChromaticAberration, KEY_POSTEFFECT_CHROMATICABERRATION, _posteffect_chromaticaberration)

#undef EFFECT

float GameOption::LoadBloomThreshold() {
    return *_androidBloomThreshold = Preferences::GetFloat(KEY_BLOOM_THRESHOLD, *_androidBloomThreshold);
}

void GameOption::SaveBloomThreshold(float threshold) {
    *_androidBloomThreshold = threshold;
    Preferences::SetFloat(KEY_BLOOM_THRESHOLD, threshold);
    Preferences::Save();
    ApplyPostEffects();
}

float GameOption::LoadbloomIntensity() {
    return *_androidBloomIntensity = Preferences::GetFloat(KEY_BLOOM_INTENSITY, *_androidBloomIntensity);
}

void GameOption::SaveBloomIntensity(float intensity) {
    *_androidBloomIntensity = intensity;
    Preferences::SetFloat(KEY_BLOOM_INTENSITY, intensity);
    Preferences::Save();
    ApplyPostEffects();
}

void GameOption::ApplyPostEffects(Ref<Camera> camera) {
    if (!camera) camera = Camera::GetMain();
    const Ref<PostProcessing> effects = camera ? camera->GetComponent<PostProcessing>() : nullptr;
    if (!effects) return;
    effects->SetEnabled(*_posteffect);
    const Ref<PostProcessingProfile> profile = effects->profile;
    if (profile) {
        profile->bloom.enabled = *_posteffect_bloom;
        profile->colorGrading.enabled = *_posteffect_colorcorrection;
        profile->vignette.enabled = *_posteffect_vignetting;
        profile->chromaticAberration.enabled = *_posteffect_chromaticaberration;
    }
    const Ref<Custom_PostProcessingProfile> own = camera->GetComponent<Custom_PostProcessingProfile>();
    if (!own && !profile) return;
    if (own) own->UpdateCurSettings();  // or it would switch them back in the next frame
    BloomEffect& bloom = own ? own->_bloom : profile->bloom;
    bloom.intensity = *_androidBloomIntensity;
    bloom.threshold = *_androidBloomThreshold;
}

void GameOption::ApplyForceBloom(bool useForce, bool isOn) {
    const Ref<Camera> camera = Camera::GetMain();
    const Ref<PostProcessing> effects = camera ? camera->GetComponent<PostProcessing>() : nullptr;
    if (effects && effects->profile) effects->profile->bloom.enabled = useForce ? isOn : *_posteffect_bloom;
}

// ---- Shadows ----

void GameOption::LoadRealtimeShadow() {
    *_playerRealTimeShadow = LoadSwitch(KEY_SHADOW_PLAYER, true);
    *_monsterRealTimeShadow = LoadSwitch(KEY_SHADOW_MONSTER, true);
    CheckNoShadow();
}

void GameOption::SavePlayerRealtimeShadow(bool isOn) {
    *_playerRealTimeShadow = isOn;
    SaveSwitch(KEY_SHADOW_PLAYER, isOn);
    CheckNoShadow();
}

void GameOption::SaveMonsterRealtimeShadow(bool isOn) {
    *_monsterRealTimeShadow = isOn;
    SaveSwitch(KEY_SHADOW_MONSTER, isOn);
    CheckNoShadow();
}

void GameOption::CheckNoShadow() {
    const bool hasShadows = *_playerRealTimeShadow || *_monsterRealTimeShadow;
    Quality::SetShadows(hasShadows ? ShadowMode::HardAndSoft : ShadowMode::None);
}

void GameOption::ApplyQualityOptionByLobyyOrNot() {
    if (LobbyMgr::IsInLobby()) {
        Quality::SetShadowResolution(ShadowResolution::High);
        Quality::SetShadowDistance(GameDB::shadowDistance_lobby);
        Quality::SetBonesPerVertex(2);
        return;
    }
    constexpr ShadowResolution resolutions[] = {ShadowResolution::Low, ShadowResolution::Low,
                                                ShadowResolution::Medium, ShadowResolution::Medium,
                                                ShadowResolution::VeryHigh};
    const int32_t level = Quality::GetLevel();
    Quality::SetShadowResolution(level >= 0 && level <= 4 ? resolutions[level] : ShadowResolution::High);
    Quality::SetShadowDistance(GameDB::shadowDistance_game);
    if (level <= 1) Quality::SetBonesPerVertex(1);
}

// ---- Quality ----

int32_t GameOption::LoadQualitySetting() {
    return Preferences::GetInt(KEY_QUALITY_SETTING, Default_QualitySetting);
}

void GameOption::SaveQualitySetting(int32_t level) {
    Preferences::SetInt(KEY_QUALITY_SETTING, level);
    Preferences::Save();

    const struct {
        bool bloom, colorGrading, vignette, chromaticAberration;
        int32_t engineQuality;
        bool playerShadows, monsterShadows;
        int32_t shaderDetail;
    } presets[] = {
        {false, false, false, false, 0, false, false, 200},
        {true, true, true, false, 2, true, false, 400},
        {true, true, true, true, 4, true, true, 600},
    };
    if (level < 0 || level > 2) return;
    const auto& preset = presets[level];
    SavePostEffectBloom(preset.bloom);
    SavePostEffectColorCorrection(preset.colorGrading);
    SavePostEffectVignetting(preset.vignette);
    SavePostEffectChromaticAberration(preset.chromaticAberration);
    SaveHalvoQualitySetting(preset.engineQuality);
    SavePlayerRealtimeShadow(preset.playerShadows);
    SaveMonsterRealtimeShadow(preset.monsterShadows);
    Shader::SetMaximumLevelOfDetail(preset.shaderDetail);
}

int32_t GameOption::LoadHalvoQualitySetting() {
    return *_halvoQualitySetting = Preferences::GetInt(KEY_HALVO_QUALITY, Default_Halvo_QualitySetting);
}

void GameOption::SaveHalvoQualitySetting(int32_t level) {
    *_halvoQualitySetting = level;
    Preferences::SetInt(KEY_HALVO_QUALITY, level);
    ApplyQualitySetting(level);
}

bool GameOption::ApplyQualitySetting(int32_t level) {
    Quality::SetLevel(level);
    return true;
}

int32_t GameOption::CheckNumQuality() {
    const int32_t remembered = Quality::GetLevel();
    Quality::SetLevel(0);
    int32_t highest = -1;
    while (Quality::GetLevel() != highest) {
        highest = Quality::GetLevel();
        Quality::IncreaseLevel();
    }
    Log::Info("num Quality Setting : " + std::to_string(highest + 1));
    Quality::SetLevel(remembered);
    return highest + 1;
}

int32_t GameOption::LoadFrameRate() {
    return *_frameRate = Preferences::GetInt(KEY_FRAME_RATE, High_FrameRate);
}

void GameOption::SaveFrameRate(int32_t frame) {
    if (frame == Preferences::GetInt(KEY_FRAME_RATE, High_FrameRate)) return;
    *_frameRate = frame;
    Preferences::SetInt(KEY_FRAME_RATE, frame);
    Quality::SetTargetFrameRate(frame);
}

// ---- At the next start ----

bool GameOption::LoadLowSpecMode() { return *isLowSpecMode = LoadSwitch(KEY_LOW_SPEC_MODE, false); }

void GameOption::SaveLowSpecMode(bool isOn) {
    if (isOn == LoadSwitch(KEY_LOW_SPEC_MODE, false)) return;
    *isLowSpecMode = isOn;
    SaveSwitch(KEY_LOW_SPEC_MODE, isOn);
    if (isOn != *isLowSpecMode_Fixed) ShowRestartNotice();
}

void GameOption::ReflashLowSpecMode() {
    const bool isOn = *isLowSpecMode_Fixed;
    ApplyQualitySetting(isOn ? 0 : 1);
    Shader::EnableKeyword(isOn ? "LOW_SPEC_MODE_ON" : "LOW_SPEC_MODE_OFF");
    Shader::DisableKeyword(isOn ? "LOW_SPEC_MODE_OFF" : "LOW_SPEC_MODE_ON");
}

bool GameOption::LoadBatterySavingMode() {
    *isBatterySavingMode = LoadSwitch(KEY_BATTERY_SAVING_MODE, false);
    ReflashBatterySavingMode();
    return *isBatterySavingMode;
}

void GameOption::SaveBatterySavingMode(bool isOn) {
    if (isOn == LoadSwitch(KEY_BATTERY_SAVING_MODE, false)) return;
    *isBatterySavingMode = isOn;
    SaveSwitch(KEY_BATTERY_SAVING_MODE, isOn);
    ShowRestartNotice();
}

void GameOption::ReflashBatterySavingMode() {
    Quality::SetVerticalSync(false);
    Quality::SetTargetFrameRate(*isBatterySavingMode ? Low_FrameRate : High_FrameRate);
}

// ---- Automatic quality ----

bool GameOption::LoadUseAutoOption() {
    return *_useAutoOption = LoadSwitch(KEY_USE_AUTO_OPTION, default_useAutoOption);
}

void GameOption::SaveUseAutoOption(bool isOn) {
    *_useAutoOption = isOn;
    SaveSwitch(KEY_USE_AUTO_OPTION, isOn);
    Preferences::Save();
}

void GameOption::StartCountForAutoOption() {
    *_startCountTime = Time::UnscaledSinceStart();
    *_startFrameCount = Time::FrameCount();
}

void GameOption::CheckAutoOption() {
    if (!*_useAutoOption || LoadTaskMgr::Instance()->IsLoading) return;
    const float now = Time::UnscaledSinceStart();
    if (!(now > *_startCountTime + 4.0f)) return;
    const float frames = static_cast<float>(Time::FrameCount() - *_startFrameCount);
    if (static_cast<int32_t>(frames / (now - *_startCountTime)) <= 19) {
        SaveQualitySetting(0);
        if (Log::IsDebugBuild()) Log::Info("--Auto option applied to 0");
    }
    SaveUseAutoOption(false);
}

}  // namespace DataStorage
