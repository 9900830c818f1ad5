#include "battle/flow/stages/BattleStage_Daily.h"

DESCRIBE_COMPONENT(BattleStage_DailyEquipExp, BattleStage, FIELDS())
DESCRIBE_COMPONENT(BattleStage_DailyGold, BattleStage, FIELDS())
DESCRIBE_COMPONENT(BattleStage_DailyTalentPoint, BattleStage, FIELDS())
