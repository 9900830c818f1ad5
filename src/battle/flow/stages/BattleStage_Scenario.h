#pragma once

#include "battle/flow/stages/BattleStage.h"

// The stage of adventure and treasure maps.
class BattleStage_Scenario : public BattleStage {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<bool> eventHideSequenceObject;
    // Every kind of stage raises these two, around the opening of its first fight.
    inline static StaticEvent<> eventBeginFirstFieldSequence;
    inline static StaticEvent<> eventEndFirstFieldSequence;

protected:
    void UpdateBattleStage() override;
    void OnBossEntrance() override;
    void TryBattle_Win() override;
    Routine OnProcess_Defeat() override;
    Routine OnProcess_Result(BattleFinishType type, bool isFinishMap) override;

private:
    Routine OnProcess_Review();
};
