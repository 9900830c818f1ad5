#pragma once

#include "ui/windows/SubWindow.h"

class OptionUI_Push;

// Which notifications the player wants, and when. Saving closes it.
class subwindowPushOption : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClick_SavePush();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::pushoption; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    Routine IE_ChangePushOption();
    void OnChangeEventPush(bool isOk);

    Ref<OptionUI_Push> optionGame;
    bool IsChange = false;  // the change is confirmed
    RoutineHandle OnProcess_SavePush;
};
