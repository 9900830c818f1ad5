#include "meta/options/OptionUI_Game.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "core/storage/GameOption.h"
#include "core/storage/Sound.h"
#include "data/tables/BattleTables.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "lobby/select/MapAddInfo.h"
#include "net/account/AccountMgr.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/sound/SoundMgr.h"
#include "screens/heroes/prepare/UIBattleTrophy.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/ToggleGroupUI.h"

using OptionSliderObject = OptionUI_Game::OptionSliderObject;
DESCRIBE(OptionSliderObject, BGMVolume, EffectVolume, SystemVolume)
DESCRIBE_COMPONENT(OptionUI_Game, Component,
                   FIELDS(optionSlider, _bgmMuteToggle, _effectMuteToggle, _systemMuteToggle, bgmMuteObj,
                          effectMuteObj, systemMuteObj, qualityTab, fpsTab, _SkipSeenCine, _CameraShake,
                          _Influnce, _keyboard, _cineTxt, _shakeTxt, _InflunceTxt, _keyboardTxt, _keyboardObj,
                          regionNameText, _stageDifficult, _trophyInfo, _trophyButtonObj, _btnSurrender))

namespace {

using DataStorage::GameOption;
using DataStorage::Sound;
using Flag = OptionUI_Game::GameOptionFlag;
using Rate = OptionUI_Game::FrameRateType;

// Loading also hands the stored value to the sound, and so does saving a mute.
struct Channel {
    Flag flag;
    float (*loadVolume)();
    void (*saveVolume)(float);
    bool (*loadMute)();
    void (*saveMute)(bool);
    void (*setUnlessMuted)(SoundMgr&, float);
};

constexpr Channel channels[] = {
    {Flag::BGMVolume, &Sound::LoadBGMVolume, &Sound::SaveBGMVolume, &Sound::LoadBGMMute, &Sound::SaveBGMMute,
     [](SoundMgr& sound, float volume) {
         if (!sound.isMute_BGM()) sound.SetBGMVolume(volume);
     }},
    {Flag::EffectVolume, &Sound::LoadGameEffectVolume, &Sound::SaveGameEffectVolume,
     &Sound::LoadGameEffectMute, &Sound::SaveGameEffectMute,
     [](SoundMgr& sound, float volume) {
         if (!sound.isMute_Game_Effect) sound.volume_Game_Effect = volume;
     }},
    {Flag::SystemVolume, &Sound::LoadEffectVolume, &Sound::SaveEffectVolume, &Sound::LoadEffectMute,
     &Sound::SaveEffectMute,
     [](SoundMgr& sound, float volume) {
         if (!sound.isMute_Effect) sound.volume_Effect = volume;
     }},
};

const Channel& ChannelOf(Flag flag) { return *std::ranges::find(channels, flag, &Channel::flag); }

constexpr Rate frameRates[] = {Rate::Low, Rate::Middle, Rate::High};  // by button

void ShowSwitch(const Ref<Toggle>& toggle, const Ref<LocalizeString>& text, bool isOn) {
    if (toggle) toggle->SetOnSilently(isOn);
    OptionUI_Game::SetOnOffText(text, isOn);
}

}  // namespace

void OptionUI_Game::OnCreate() {
    LoadOption();
    InitEvent();
}

void OptionUI_Game::OnEnable() {
    Listen(ToggleGroupUI::eventClickToggle, Bind<&OptionUI_Game::OnChangedOptionTap>(this));
}

void OptionUI_Game::LoadOption() {
    for (const Channel& channel : channels) LoadOption(channel.flag);
    UpdateFrameRate();
    ShowSwitch(_SkipSeenCine, _cineTxt, *GameOption::_Skip_seen_cinie);
    ShowSwitch(_Influnce, _InflunceTxt, *GameOption::useCombatText);
    ShowSwitch(_CameraShake, _shakeTxt, *GameOption::_Camera_shake);
    ShowSwitch(_keyboard, _keyboardTxt, *GameOption::_show_keyboard);
    const int32_t quality = GameOption::LoadQualitySetting();
    if (qualityTab) qualityTab->SetToggleOnIndex(quality);
    SetGraphicOption(quality);
    Helper_UI::SetActive(_keyboardObj, false);
}

void OptionUI_Game::InitEvent() {
    for (const Channel& channel : channels) {
        const VolumeRow row = RowOf(channel.flag);
        if (row.slider) row.slider->changed.Add(Bind<&OptionUI_Game::OnValueChanged>(this, channel.flag));
        if (row.mute) row.mute->changed.Add(Bind<&OptionUI_Game::OnMute>(this, channel.flag));
    }
    if (_SkipSeenCine) _SkipSeenCine->changed.Add(Bind<&OptionUI_Game::OnSkipCineValueChanged>(this));
    if (_Influnce) _Influnce->changed.Add(Bind<&OptionUI_Game::OnInflunceValueChanged>(this));
    if (_CameraShake) _CameraShake->changed.Add(Bind<&OptionUI_Game::OnShakeValueChanged>(this));
    Helper_UI::SetActive(_btnSurrender, !TutorialMgr::Instance()->IsPlayingFirstTutorial());
}

void OptionUI_Game::ReleaseEvent() {
    for (const Channel& channel : channels)
        if (const Ref<Slider> slider = GetOptionSlider(channel.flag)) slider->changed.Clear();
    for (const Ref<Toggle>& toggle :
         {_bgmMuteToggle, _effectMuteToggle, _systemMuteToggle, _SkipSeenCine, _Influnce, _CameraShake})
        if (toggle) toggle->changed.Clear();
}

void OptionUI_Game::SaveOption() {
    for (const Channel& channel : channels) SaveOption(channel.flag);
    Preferences::Save();
}

// ---- Sound ----

OptionUI_Game::VolumeRow OptionUI_Game::RowOf(GameOptionFlag type) const {
    switch (type) {
        case Flag::BGMVolume: return {optionSlider.BGMVolume, _bgmMuteToggle, bgmMuteObj};
        case Flag::EffectVolume: return {optionSlider.EffectVolume, _effectMuteToggle, effectMuteObj};
        case Flag::SystemVolume: return {optionSlider.SystemVolume, _systemMuteToggle, systemMuteObj};
        default: return {};
    }
}

Flag OptionUI_Game::GetOptionIndexToFlag(int32_t index) {
    return index >= 0 && index < std::ssize(channels) ? channels[index].flag : Flag::None;
}

void OptionUI_Game::LoadOption(GameOptionFlag type) {
    const VolumeRow row = RowOf(type);
    if (!row.slider) return;
    row.slider->SetValueSilently(ChannelOf(type).loadVolume());
    const bool isMuted = ChannelOf(type).loadMute();
    if (row.mute) row.mute->SetOnSilently(isMuted);
    Helper_UI::SetActive(row.muteMark, isMuted);
}

void OptionUI_Game::SaveOption(GameOptionFlag type) {
    if (!IsChangedFlag(type)) return;
    RemoveChangedFlag(type);
    if (const Ref<Slider> slider = GetOptionSlider(type)) ChannelOf(type).saveVolume(slider->GetValue());
}

void OptionUI_Game::OnValueChanged(GameOptionFlag type, float value) {
    if (type == Flag::None) return;
    AddChangedFlag(type);
    ChannelOf(type).setUnlessMuted(*SoundMgr::Instance(), value);
    SaveOption();
}

void OptionUI_Game::OnMute(GameOptionFlag type, bool isOn) {
    OnValueChanged(type, isOn ? 0 : ChannelOf(type).loadVolume());
    ChannelOf(type).saveMute(isOn);
    Helper_UI::SetActive(RowOf(type).muteMark, isOn);
}

// ---- Display and graphics ----

void OptionUI_Game::SetOnOffText(const Ref<LocalizeString>& text, bool isOn) {
    Helper_UI::SetKey(text, isOn ? "ui_common_on" : "ui_common_off");
}

void OptionUI_Game::OnSkipCineValueChanged(bool isOn) {
    GameOption::SaveSkipSeenCine(isOn);
    SetOnOffText(_cineTxt, isOn);
}

void OptionUI_Game::OnShakeValueChanged(bool isOn) {
    GameOption::SaveCameraShake(isOn);
    SetOnOffText(_shakeTxt, isOn);
}

void OptionUI_Game::OnInflunceValueChanged(bool isOn) {
    GameOption::SaveCombatText(isOn);
    SetOnOffText(_InflunceTxt, isOn);
}

void OptionUI_Game::OnKeyboardValueChanged(bool isOn) {
    GameOption::SaveShowKeyboard(isOn);
    SetOnOffText(_keyboardTxt, isOn);
    SetKeyboardUI(isOn);
}

void OptionUI_Game::SetKeyboardUI(bool isOn) {
    if (const Ref<BattleStage> stage = CurStage(); stage && stage->CurBattleUI)
        stage->CurBattleUI->SetKeyboardUI(isOn);
}

void OptionUI_Game::OnChangedOptionTap(int32_t, int32_t cur_index, Ref<ToggleGroupUI> groupUI) {
    if (groupUI == qualityTab) return SetGraphicOption(cur_index);
    if (groupUI != fpsTab || cur_index >= std::ssize(frameRates)) return;
    GameOption::SaveFrameRate(ToInt(frameRates[cur_index]));
    UpdateFrameRate();
}

void OptionUI_Game::UpdateFrameRate() {
    const auto* const rate = std::ranges::find(frameRates, Rate(*GameOption::_frameRate));
    if (fpsTab && rate != std::end(frameRates))
        fpsTab->SetToggleOnIndex(static_cast<int32_t>(rate - frameRates));
}

void OptionUI_Game::SetGraphicOption(int32_t level) {
    GameOption::SaveQualitySetting(level);
    if (const Ref<Custom_PostProcessingProfile> profile = Helper_ScreenEffect::GetCustomPP())
        profile->UpdateCurSettings();
    if (const Ref<BattleStage> stage = CurStage()) {
        stage->UpdateActorsShadow(ActorType::Player);
        stage->UpdateActorsShadow(ActorType::Enemy);
    }
    GameOption::ApplyQualityOptionByLobyyOrNot();
}

void OptionUI_Game::OnShadowOptionChange(ActorType actortype, float value) {
    if (actortype == ActorType::Enemy) GameOption::SaveMonsterRealtimeShadow(value > 0);
    if (actortype == ActorType::Player) GameOption::SavePlayerRealtimeShadow(value > 0);
    if (const Ref<BattleStage> stage = CurStage()) stage->UpdateActorsShadow(actortype);
}

// ---- The selected battle ----

void OptionUI_Game::InitRegionName() {
    const Shared<BattleDataMgr> battles = BattleDataMgr::Instance();
    const Shared<BattleHandle> battle = battles->selectedBattleHandle();
    if (!battle) return;
    if (battle->curMapType() == GDE_MapType::Tower)
        SetRegionName(Localized("ui_content_tower"));
    else if (battles->isDailyBattleMap())
        SetRegionName(Localized(battles->GetDailyBattleTitleLocalKey(GDE_MapType::None)));
    else
        SetRegionName(battle->curMapName());
}

void OptionUI_Game::SetRegionName(const std::string& name) { Helper_UI::Write(regionNameText, name); }

void OptionUI_Game::InitStageDifficult() {
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    if (!battle || !_stageDifficult) return;
    const auto show = [this](const std::string& text, Color32 color = MapAddInfo::DifficultyColor_Normal) {
        _stageDifficult->GetObject()->GetParent()->SetActive(!text.empty());  // its plate
        MapAddInfo::ShowDifficulty(_stageDifficult, text, color);
    };
    switch (battle->fixedMapType()) {
        case GDE_MapType::Adventure: return show(Localized("ui_difficulty_normal"));
        case GDE_MapType::AdventureHard:
            return show(Localized("ui_difficulty_hard"), MapAddInfo::DifficultyColor_Hard);
        case GDE_MapType::Tower:
            return show(
                Localized("ui_tower_floor",
                          {std::to_string(battle->curTowerScript ? battle->curTowerScript->MapLevel : 0)}));
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold: {
            const int32_t level = AccountMgr::Instance()->dailyDungeonLevel;
            return show(Localized("ui_common_level", {std::to_string(level)}),
                        MapAddInfo::GetLevelColor(level));
        }
        case GDE_MapType::KingsTreasure: {
            const std::string name = battle->curMapName();  // ends in its number
            const auto last =
                std::find_if(name.rbegin(), name.rend(), [](char byte) { return (byte & 0xc0) != 0x80; });
            return show(last == name.rend() ? "" : std::string(last.base() - 1, name.end()));
        }
        default: return show("");
    }
}

void OptionUI_Game::InitTrophies() {
    const GDE_MapType type = BattleDataMgr::Instance()->selectedMapType();
    const bool hasTrophies = type == GDE_MapType::Adventure || type == GDE_MapType::AdventureHard ||
                             type == GDE_MapType::KingsTreasure;
    if (hasTrophies && _trophyInfo) _trophyInfo->InitTrophyInfo();
    Helper_UI::SetActive(_trophyButtonObj, hasTrophies);
}
