#include "meta/options/OptionUI_Push.h"

#include <algorithm>

#include "core/storage/Push.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "meta/options/OptionPushTimer.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

using OnOffColorPackage = OptionUI_Push::OnOffColorPackage;
using TimerPackage = OptionUI_Push::TimerPackage;
using SliderPacakge = OptionUI_Push::SliderPacakge;
using PushOptionSliderObject = OptionUI_Push::PushOptionSliderObject;
DESCRIBE(OnOffColorPackage, OffColor, OnColor)
DESCRIBE(TimerPackage, btnInterativeable, BgImage, TitleTexts, TimerTexts)
DESCRIBE(SliderPacakge, AlramSlider, ChangeTexts, TitleText, OnOffList)
DESCRIBE(PushOptionSliderObject, AllAlram, AlarmTime, AlarmExplore, AlramDungeon, AlramDefense)
DESCRIBE_COMPONENT(OptionUI_Push, Component,
                   FIELDS(SliderOnOffColorPackage, TitleColorPackage, TimerClockOnOffColorPackage,
                          TimerTitleOnOffColorPackage, TimerBackOnOffColorPackage, _TimerPackage,
                          optionSlider, _OptionPushTimer))

namespace {

using DataStorage::Push;
using PushFlag = OptionUI_Push::PushOptionFlag;

struct Row {
    PushFlag flag;
    SliderPacakge PushOptionSliderObject::*widgets;
    Lasting<bool>* value;
    bool (*load)();
    void (*save)(bool);
};

const Row rows[] = {
    {PushFlag::AllAlram, &PushOptionSliderObject::AllAlram, &Push::isAllPushAlram, &Push::LoadAllPushAlram,
     &Push::SaveAllPushAlram},
    {PushFlag::AlarmTime, &PushOptionSliderObject::AlarmTime, &Push::isPushOptionTimer,
     &Push::LoadPushOptionTimer, &Push::SavePushOptionTimer},
    {PushFlag::AlarmExplore, &PushOptionSliderObject::AlarmExplore, &Push::isExploreFinishAlram,
     &Push::LoadExploreFinshAlram, &Push::SaveExploreFinshAlram},
    {PushFlag::AlramDungeon, &PushOptionSliderObject::AlramDungeon, &Push::isActorOfFriendDungeonAlarm,
     &Push::LoadActorOfFriendDungeonAlarm, &Push::SaveActorOfFriendDungeonAlarm},
    {PushFlag::AlramDefense, &PushOptionSliderObject::AlramDefense, &Push::isPVPDefenseAlarm,
     &Push::LoadPVPDefenseAlarm, &Push::SavePVPDefenseAlarm},
};

const Row* Find(PushFlag flag) {
    const Row* const row = std::ranges::find(rows, flag, &Row::flag);
    return row == std::end(rows) ? nullptr : row;
}

// From the slider to the stored value, and back.
bool Turned(PushFlag flag, bool isOn) { return isOn != (flag == PushFlag::AllAlram); }

void Paint(const Ref<Graphic>& graphic, const OnOffColorPackage& colors, bool isOn) {
    if (graphic) graphic->SetColor(isOn ? colors.OnColor : colors.OffColor);
}

}  // namespace

PushFlag OptionUI_Push::GetOptionIndexToFlag(int32_t index) {
    return index >= 0 && index < OPTION_FLAG_MAX_COUNT ? rows[index].flag : PushFlag::None;
}

const SliderPacakge* OptionUI_Push::GetOptionSliderPacakge(PushOptionFlag type) const {
    return Find(type) != nullptr ? &(optionSlider.*Find(type)->widgets) : nullptr;
}

Ref<Slider> OptionUI_Push::GetOptionSlider(PushOptionFlag type) const {
    const SliderPacakge* const widgets = GetOptionSliderPacakge(type);
    return widgets != nullptr ? widgets->AlramSlider : nullptr;
}

void OptionUI_Push::InitEvent() {
    for (const Row& row : rows) LoadOption(row.flag);
    for (const Row& row : rows)
        if (const Ref<Slider> slider = GetOptionSlider(row.flag))
            slider->changed.Add(Bind<&OptionUI_Push::OnValueChanged>(this, row.flag));
}

void OptionUI_Push::LoadOption(PushOptionFlag type) {
    const Ref<Slider> slider = GetOptionSlider(type);
    if (!slider) return;
    const bool isOn = Turned(type, Find(type)->load());
    slider->SetValueSilently(isOn ? 1 : 0);
    ShowValue(type, isOn);
}

void OptionUI_Push::OnValueChanged(PushOptionFlag type, float value) {
    if (Find(type) == nullptr) return;
    AddChangedFlag(type);
    **Find(type)->value = Turned(type, value > 0);
    ShowValue(type, value > 0);
}

void OptionUI_Push::ShowValue(PushOptionFlag type, bool isOn) {
    Helper_UI::Write(GetOptionSliderPacakge(type)->ChangeTexts,
                     Localized(isOn ? "ui_common_on" : "ui_common_off"));
    if (type == PushFlag::AllAlram) SetAllAlarmPush(!isOn);
    if (type == PushFlag::AlarmTime) OpenAlarmTimer(isOn);
}

void OptionUI_Push::SetAllAlarmPush(bool IsAllAlarm) {
    for (const Row& row : rows) {
        if (row.flag == PushFlag::AllAlram) continue;
        const SliderPacakge& widgets = optionSlider.*row.widgets;
        Helper_UI::SetInteractive(widgets.AlramSlider, IsAllAlarm);
        Paint(widgets.ChangeTexts, SliderOnOffColorPackage, IsAllAlarm);
        Paint(widgets.TitleText, TitleColorPackage, IsAllAlarm);
        for (const Ref<SceneObject>& object : widgets.OnOffList) Helper_UI::SetActive(object, IsAllAlarm);
    }
    Helper_UI::SetEnabled(_TimerPackage.btnInterativeable, IsAllAlarm);
    Paint(_TimerPackage.BgImage, TimerBackOnOffColorPackage, IsAllAlarm);
    for (const Ref<Text>& title : _TimerPackage.TitleTexts)
        Paint(title, TimerTitleOnOffColorPackage, IsAllAlarm);
    for (const Ref<Text>& clock : _TimerPackage.TimerTexts)
        Paint(clock, TimerClockOnOffColorPackage, IsAllAlarm);
}

void OptionUI_Push::OpenAlarmTimer(bool IsAlarmTime) {
    if (_OptionPushTimer) IsAlarmTime ? _OptionPushTimer->OpenTimer() : _OptionPushTimer->CloseTimer();
}

void OptionUI_Push::SaveOption() {
    for (const Row& row : rows) SaveOption(row.flag);
}

void OptionUI_Push::SaveOption(PushOptionFlag type) {
    if (!IsChangedFlag(type)) return;
    RemoveChangedFlag(type);
    const Ref<Slider> slider = GetOptionSlider(type);
    if (!slider) return;
    const bool value = Turned(type, slider->GetValue() > 0);
    Find(type)->save(value);
    if (type == PushFlag::AllAlram) PlatformSDKMgr::Instance()->Call_SetPushDescription(value);
    if (type == PushFlag::AlarmTime && value) Push::SetTimerPushLoad();
}
