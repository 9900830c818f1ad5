#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

class OptionPushTimer;

// The switches of the notifications, each a slider from 0 to 1. They hold at once, and are stored by SaveOption.
// The first silences all, and so is on while they are off.
class OptionUI_Push : public Component {
    DESCRIBED_COMPONENT
public:
    enum class PushOptionFlag : int32_t {
        None = 0,
        AllAlram = 1,
        AlarmTime = 2,
        AlarmExplore = 4,
        AlramDungeon = 8,
        AlramDefense = 16
    };
    static constexpr int32_t OPTION_FLAG_MAX_COUNT = 5;

    struct OnOffColorPackage {
        DESCRIBED_RECORD
        Color OffColor;
        Color OnColor;
    };
    struct TimerPackage {
        DESCRIBED_RECORD
        Ref<Button> btnInterativeable;
        Ref<Image> BgImage;
        std::vector<Ref<Text>> TitleTexts;
        std::vector<Ref<Text>> TimerTexts;
    };
    struct SliderPacakge {
        DESCRIBED_RECORD
        Ref<Slider> AlramSlider;
        Ref<Text> ChangeTexts;  // says on or off
        Ref<Text> TitleText;
        std::vector<Ref<SceneObject>> OnOffList;  // shown while the row can be used
    };
    struct PushOptionSliderObject {
        DESCRIBED_RECORD
        SliderPacakge AllAlram, AlarmTime, AlarmExplore, AlramDungeon, AlramDefense;
    };

    void InitEvent();
    void LoadOption(PushOptionFlag type);
    void OnValueChanged(PushOptionFlag type, float value);
    void SetAllAlarmPush(bool IsAllAlarm);  // whether the other rows can be used
    void OpenAlarmTimer(bool IsAlarmTime);
    void SaveOption();
    void SaveOption(PushOptionFlag type);  // if it was changed

    static PushOptionFlag GetOptionIndexToFlag(int32_t index);
    const SliderPacakge* GetOptionSliderPacakge(PushOptionFlag type) const;  // null for what is no row
    Ref<Slider> GetOptionSlider(PushOptionFlag type) const;
    void AddChangedFlag(PushOptionFlag type) { _optionChangedFlag |= static_cast<int32_t>(type); }
    void RemoveChangedFlag(PushOptionFlag type) { _optionChangedFlag &= ~static_cast<int32_t>(type); }
    bool IsChangedFlag(PushOptionFlag type) const {
        return (_optionChangedFlag & static_cast<int32_t>(type)) != 0;
    }

private:
    void ShowValue(PushOptionFlag type, bool isOn);

    OnOffColorPackage SliderOnOffColorPackage;
    OnOffColorPackage TitleColorPackage;
    OnOffColorPackage TimerClockOnOffColorPackage;
    OnOffColorPackage TimerTitleOnOffColorPackage;
    OnOffColorPackage TimerBackOnOffColorPackage;
    TimerPackage _TimerPackage;
    PushOptionSliderObject optionSlider;
    Ref<OptionPushTimer> _OptionPushTimer;
    int32_t _optionChangedFlag = 0;
};
