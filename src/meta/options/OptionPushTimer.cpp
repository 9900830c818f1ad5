#include "meta/options/OptionPushTimer.h"

#include <algorithm>
#include <optional>

#include "core/managers/GameMgr.h"
#include "core/storage/Push.h"
#include "core/util/DateTime.h"
#include "engine/text/Format.h"
#include "engine/text/ParseNumber.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

using TimerOption = OptionPushTimer::TimerOption;
using TimerInputField = PushOptionTimer::TimerInputField;
DESCRIBE(TimerOption, Time, Minutes, TimeText)
DESCRIBE(TimerInputField, _HourInputField, _MinInputField)
DESCRIBE_COMPONENT(OptionPushTimer, Component, FIELDS(_StartTimerOption, _EndTimerOption, _OptionTimer),
                   OPERATIONS(OnClick_OpenOptionTimer))
DESCRIBE_COMPONENT(PushOptionTimer, Component, FIELDS(StartTimer, EndTimer),
                   OPERATIONS(Close, OnInputStartHourlimted, OnInputStartMinlimted, OnInputEndHourlimted,
                              OnInputEndMinlimted))

namespace {

using DataStorage::Push;

constexpr int32_t mostHours = 24;
constexpr int32_t mostMinutes = 60;

std::optional<int32_t> NumberIn(const std::string& text, int32_t most) {
    const std::optional<int32_t> number = ParseNumber<int32_t>(text);
    return number ? std::optional(std::min(*number, most)) : std::nullopt;
}

void Limit(InputField& field, const std::string& text, int32_t most) {
    if (const std::optional<int32_t> number = NumberIn(text, most))
        field.SetText(FormatInteger(*number, most == mostMinutes ? "D2" : "D"));
}

void Show(const TimerInputField& fields, int64_t span) {
    fields._HourInputField->SetText(std::to_string(DateTime(span).GetHour()));
    fields._MinInputField->SetText(std::to_string(DateTime(span).GetMinute()));
}

int64_t Read(const TimerInputField& fields, int64_t stored) {
    return DateTime()
        .AddHours(NumberIn(fields._HourInputField->GetText(), mostHours).value_or(DateTime(stored).GetHour()))
        .AddMinutes(
            NumberIn(fields._MinInputField->GetText(), mostMinutes).value_or(DateTime(stored).GetMinute()))
        .GetTicks();
}

}  // namespace

void TimerOption::SetTimer(int64_t span) {
    Time = DateTime(span).GetHour();
    Minutes = DateTime(span).GetMinute();
    Helper_UI::Write(TimeText, FormatText("{0:D2} : {1:D2}", Time, Minutes));
}

void OptionPushTimer::OpenTimer() {
    GetObject()->SetActive(true);
    _StartTimerOption.SetTimer(Push::LoadStartTimeSpan());
    _EndTimerOption.SetTimer(Push::LoadEndTimeSpan());
}

void OptionPushTimer::OnClick_OpenOptionTimer() { _OptionTimer->Open(this); }

// ---- The editor ----

void PushOptionTimer::Open(const Ref<OptionPushTimer>& optionPush) {
    _optionPushTimer = optionPush;
    GetObject()->SetActive(true);
}

void PushOptionTimer::OnEnable() {
    GameMgr::PushEscapeFunc(Bind<&PushOptionTimer::Close>(this));
    _startTimeSpan = Push::LoadStartTimeSpan();
    _endTimeSpan = Push::LoadEndTimeSpan();
    Show(StartTimer, _startTimeSpan);
    Show(EndTimer, _endTimeSpan);
}

void PushOptionTimer::OnDisable() {
    GameMgr::PopEscapeFunc(Bind<&PushOptionTimer::Close>(this));
    SavePushTimer();
    if (_optionPushTimer) _optionPushTimer->OpenTimer();
}

void PushOptionTimer::SavePushTimer() {
    Push::SaveStartTimeAlarm(Read(StartTimer, _startTimeSpan));
    Push::SaveEndTimeAlarm(Read(EndTimer, _endTimeSpan));
}

void PushOptionTimer::OnInputStartHourlimted(std::string text) {
    Limit(*StartTimer._HourInputField, text, mostHours);
}
void PushOptionTimer::OnInputStartMinlimted(std::string text) {
    Limit(*StartTimer._MinInputField, text, mostMinutes);
}
void PushOptionTimer::OnInputEndHourlimted(std::string text) {
    Limit(*EndTimer._HourInputField, text, mostHours);
}
void PushOptionTimer::OnInputEndMinlimted(std::string text) {
    Limit(*EndTimer._MinInputField, text, mostMinutes);
}
