#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

class PushOptionTimer;

// Shows from when to when no notification comes. A tap opens the editor.
class OptionPushTimer : public Component {
    DESCRIBED_COMPONENT
public:
    struct TimerOption {
        DESCRIBED_RECORD
        void SetTimer(int64_t span);  // in ticks

        int32_t Time = 0;  // the hour
        int32_t Minutes = 0;
        Ref<Text> TimeText;
    };

    void OpenTimer();
    void CloseTimer() { GetObject()->SetActive(false); }
    void OnClick_OpenOptionTimer();

private:
    TimerOption _StartTimerOption;
    TimerOption _EndTimerOption;
    Ref<PushOptionTimer> _OptionTimer;
};

// The editor of the quiet hours. It stores them whenever it is hidden.
class PushOptionTimer : public Component {
    DESCRIBED_COMPONENT
public:
    struct TimerInputField {
        DESCRIBED_RECORD
        Ref<InputField> _HourInputField;
        Ref<InputField> _MinInputField;
    };

    void Open(const Ref<OptionPushTimer>& optionPush);
    void Close() { GetObject()->SetActive(false); }
    void SavePushTimer();  // a field without a number keeps what was stored
    void OnInputStartHourlimted(std::string text);
    void OnInputStartMinlimted(std::string text);
    void OnInputEndHourlimted(std::string text);
    void OnInputEndMinlimted(std::string text);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    TimerInputField StartTimer;
    TimerInputField EndTimer;
    int64_t _startTimeSpan = 0;
    int64_t _endTimeSpan = 0;
    Ref<OptionPushTimer> _optionPushTimer;
};
