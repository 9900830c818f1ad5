#pragma once

#include "battle/flow/stages/BattleStage.h"

// The stages of the daily dungeons. They are fought alike; what they pay is the server's matter.
class BattleStage_DailyEquipExp : public BattleStage {
    DESCRIBED_COMPONENT
};

class BattleStage_DailyGold : public BattleStage {
    DESCRIBED_COMPONENT
};

class BattleStage_DailyTalentPoint : public BattleStage {
    DESCRIBED_COMPONENT
};
