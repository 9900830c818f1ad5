#pragma once

#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"
#include "ui/windows/WindowUI.h"

// A window that pops up above a main window or the lobby; several may be open at once. Written like a
// MainWindow.
class SubWindow : public WindowUI {
    DESCRIBED_COMPONENT
public:
    SubWindowType winType() { return GetWindowType(); }
    WindowType parentType() { return GetParentType(); }
    void CloseWindow() override;

protected:
    void OnEscapeProcess() override;
    virtual SubWindowType GetWindowType() const = 0;
    // The main window that must be open beneath it.
    virtual WindowType GetParentType() const { return WindowType::none; }

    void OnStart() final;
};
