#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "meta/options/SubWindow_Option.h"

// A button that opens the options on one of their tabs.
class UIControl_OptionWindow : public Component {
    DESCRIBED_COMPONENT
public:
    SubWindow_Option::OptionTapType tapType{};
    bool isClickOn = true;  // at once; otherwise it waits a moment whenever it is shown

    void OpenOptionWindow();

protected:
    void OnEnable() override;

private:
    Routine OnProcess_Delay();

    bool _isTouch = true;
};
