#pragma once

#include "ui/windows/SubWindow.h"

class LocalizeString;

// Asks in the lobby whether the battle left unfinished is to go on. There is no way past it but its two buttons.
class SubWindow_ContinueBattleOnLogin : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClickConfirm();
    void OnClickCancel();

    Ref<LocalizeString> place;

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::continueBattleOnLogin; }
};
