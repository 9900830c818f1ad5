#include "battle/flow/BattleData_Control.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/storage/Battle.h"

void BattleData_Control::SetUser_AutoBattle(AutoBattleType type) {
    curAutoBattleType = type;
    DataStorage::Battle::SaveAutoBattle(type);
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
        stage->OnChangedAutoBattle();
}
