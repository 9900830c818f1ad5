#pragma once

#include <vector>

#include "ui/windows/MainWindow.h"

class HelpTooltip;

// The menu of battles: adventure, tower and King's treasure.
class SelectBattleWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void notifyChangedRuneEnchantCount(int32_t value);
    void OnClickAdventure();
    void OnClickTower();      // rune upgrades that were won there must be used first
    static void OpenTower();  // its preparation, or says that it is closed
    void OnClickKingsTreasure();
    LobbyViewType GetLobbyViewType() const override { return LobbyViewType::None; }

    Ref<SceneObject> runeDescObj;  // while rune upgrades wait
    std::vector<Ref<HelpTooltip>> _helpList;

protected:
    WindowType GetWindowType() const override { return WindowType::selectBattle; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
};
