#pragma once

#include "ui/windows/SubWindow.h"

// Asks before the lobby's back key ends the game.
class SubWindow_GameQuit : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClick_GameQuit();
    void OnClick_CloseBtn() { CloseWindow(); }
    void OnClick_GameMore();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::gamequit; }
    void InitWindow() override {}
    Routine OnProcess_Open() override { co_return; }
    Routine OnProcess_Close() override { co_return; }
};
