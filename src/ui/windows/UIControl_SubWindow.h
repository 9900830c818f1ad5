#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/windows/SubWindowType.h"

// Buttons that open or close a sub-window.
class UIControl_SubWindow : public Component {
    DESCRIBED_COMPONENT
public:
    SubWindowType subWindowType = SubWindowType::none;

    void OpenSubWindow();
    void OpenReserveSubWindow();  // in the lobby, which is loaded anew
    void CloseSubWindow();        // all of them
    void CloseRemoveSubWindow();  // only this one
};
