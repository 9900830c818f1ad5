#include "battle/flow/BattleData_Control.h"

#include "net/account/storage/Battle.h"

void BattleData_Control::SetUser_AutoBattle(AutoBattleType type) {
    curAutoBattleType = type;
    DataStorage::Battle::SaveAutoBattle(type);
}
