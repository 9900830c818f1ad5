#pragma once

#include "ui/windows/WindowType.h"
#include "ui/windows/WindowUI.h"

class CloseUI;

// A window that fills the screen. There is one of each type, and one of them is visible at a time.
//
//     class ShopWindow : public MainWindow {
//         DESCRIBED_COMPONENT
//     protected:
//         WindowType GetWindowType() const override { return WindowType::shop; }
//         void InitWindow() override;
//         Routine OnProcess_Open() override;
//         Routine OnProcess_Close() override;
//     };
//     DESCRIBE_COMPONENT(ShopWindow, MainWindow, FIELDS(...), OPERATIONS(...))
//
// It registers in its start hook, which is why derived classes prepare themselves in InitWindow.
class MainWindow : public WindowUI {
    DESCRIBED_COMPONENT
public:
    Ref<CloseUI> closeBtn;
    bool isExceptReserve = false;  // does not come back when the player returns to the lobby

    WindowType winType() { return GetWindowType(); }
    void CloseWindow() override;

protected:
    void OnEscapeProcess() override;
    virtual WindowType GetWindowType() const = 0;
    virtual void OnClickCloseButton() {}  // after the back key closed it, too

    void OnStart() final;
};
