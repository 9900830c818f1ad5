/*
 * Declares a sub-window whose ability lines are filled from a lobby actor on opening; InitWindow
 * is empty because the actor is looked up afresh each time, and closing merely waits a frame.
 */
#pragma once

#include "screens/heroes/info/AbilityPreviewUI.h"
#include "ui/windows/SubWindow.h"

// All abilities of the hero in focus, on one sheet.
class HeroInfoWindow_Status : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void InitAbility(const Ref<LobbyActor>& actor) { AbilityPreviewGroup::Fill(_abilityPreviewArray, actor); }

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::HeroStatus; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_await NextFrame(); }

private:
    AbilityPreviewGroup::Lines _abilityPreviewArray;
    Ref<LobbyActor> _lobbyActor;
};
