#pragma once

#include "ui/windows/SubWindow.h"

class ActorScoreSlotGroupUI;

// The scores of the heroes and of their enemies, side by side.
class SubWindow_CombatResult : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void InitPlayerResult();
    void InitEnemyResult();

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    SubWindowType GetWindowType() const override { return SubWindowType::combatResult; }

private:
    Ref<ActorScoreSlotGroupUI> playerSlotGroup;
    Ref<ActorScoreSlotGroupUI> enemySlotGroup;
};
