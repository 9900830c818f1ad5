#pragma once

#include <string>

#include "battle/actor/ActorTypes.h"
#include "core/util/Flags.h"
#include "engine/world/Component.h"

namespace engine {
class Slider;
class Text;
class Toggle;
}  // namespace engine

class LocalizeString;
class ToggleGroupUI;
class UIBattleTrophy;

// The settings of sound, graphics and display; each is stored and acts as soon as it is changed. The one in
// the pause of a battle also tells where the player is. A panel may lack any of its widgets.
class OptionUI_Game : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(GameOptionFlag, int32_t, None = 0, BGMVolume = 1, EffectVolume = 2,
                          SystemVolume = 4)
    DESCRIBED_NESTED_ENUM(FrameRateType, int32_t, Low = 15, Middle = 30, High = 60)
    struct OptionSliderObject {
        DESCRIBED_RECORD
        Ref<Slider> BGMVolume;
        Ref<Slider> EffectVolume;  // of battles
        Ref<Slider> SystemVolume;  // of the interface
    };

    void LoadOption();
    void InitEvent();
    void ReleaseEvent();
    void SaveOption();

    // ---- Sound. What is stored is the slider's place, also while its row is muted. ----

    void LoadOption(GameOptionFlag type);
    void SaveOption(GameOptionFlag type);
    void OnValueChanged(GameOptionFlag type, float value);
    void OnBgmMute(bool isOn) { OnMute(GameOptionFlag::BGMVolume, isOn); }
    void OnEffectMute(bool isOn) { OnMute(GameOptionFlag::EffectVolume, isOn); }
    void OnSystemMute(bool isOn) { OnMute(GameOptionFlag::SystemVolume, isOn); }
    void AddChangedFlag(GameOptionFlag type) { _optionChangedFlag |= ToInt(type); }
    void RemoveChangedFlag(GameOptionFlag type) { _optionChangedFlag &= ~ToInt(type); }
    bool IsChangedFlag(GameOptionFlag type) const { return (_optionChangedFlag & ToInt(type)) != 0; }
    static GameOptionFlag GetOptionIndexToFlag(int32_t index);
    Ref<Slider> GetOptionSlider(GameOptionFlag type) const { return RowOf(type).slider; }
    static std::string GetCurBGMName() { return "BGM_Lobby"; }

    // ---- Display and graphics ----

    void OnSkipCineValueChanged(bool isOn);
    void OnShakeValueChanged(bool isOn);
    void OnInflunceValueChanged(bool isOn);
    void OnKeyboardValueChanged(bool isOn);
    static void SetOnOffText(const Ref<LocalizeString>& text, bool isOn);
    static void SetKeyboardUI(bool isOn);
    void OnChangedOptionTap(int32_t prev_index, int32_t cur_index, Ref<ToggleGroupUI> groupUI);
    void UpdateFrameRate();
    static void SetGraphicOption(int32_t level);  // 0 to 2
    static void OnShadowOptionChange(ActorType actortype, float value);

    // ---- The selected battle ----

    void InitRegionName();
    void SetRegionName(const std::string& name);
    void InitStageDifficult();
    void InitTrophies();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { SaveOption(); }

private:
    struct VolumeRow {
        Ref<Slider> slider;
        Ref<Toggle> mute;
        Ref<SceneObject> muteMark;
    };

    VolumeRow RowOf(GameOptionFlag type) const;
    void OnMute(GameOptionFlag type, bool isOn);

    OptionSliderObject optionSlider;
    Ref<Toggle> _bgmMuteToggle;
    Ref<Toggle> _effectMuteToggle;
    Ref<Toggle> _systemMuteToggle;
    Ref<SceneObject> bgmMuteObj;
    Ref<SceneObject> effectMuteObj;
    Ref<SceneObject> systemMuteObj;
    Ref<ToggleGroupUI> qualityTab;
    Ref<ToggleGroupUI> fpsTab;
    Ref<Toggle> _SkipSeenCine;
    Ref<Toggle> _CameraShake;
    Ref<Toggle> _Influnce;
    Ref<Toggle> _keyboard;
    Ref<LocalizeString> _cineTxt;
    Ref<LocalizeString> _shakeTxt;
    Ref<LocalizeString> _InflunceTxt;
    Ref<LocalizeString> _keyboardTxt;
    Ref<SceneObject> _keyboardObj;
    Ref<Text> regionNameText;
    Ref<Text> _stageDifficult;
    Ref<UIBattleTrophy> _trophyInfo;
    Ref<SceneObject> _trophyButtonObj;
    Ref<SceneObject> _btnSurrender;
    int32_t _optionChangedFlag = 0;  // sliders that were moved since the last save
};
