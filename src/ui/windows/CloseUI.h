#pragma once

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

// The close button of a window: does what the back key does.
class CloseUI : public Component {
    DESCRIBED_COMPONENT
public:
    void OnEscapeFunc();
    // Called afterwards.
    void SetEventCloseButton(const Callback<void()>& func) { _notifyCloseButton = func; }

private:
    Callback<void()> _notifyCloseButton;
};
