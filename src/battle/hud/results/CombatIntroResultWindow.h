#pragma once

#include "ui/windows/MainWindow.h"

// Tells that the prologue is lost, and leads back to the login. It has no scene of its own: it stands switched
// off in the prologue's map.
class CombatIntroResultWindow : public MainWindow {
    DESCRIBED_COMPONENT
protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override {}
    WindowType GetWindowType() const override { return WindowType::combatInroResult; }
};
