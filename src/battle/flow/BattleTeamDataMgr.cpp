#include "battle/flow/BattleTeamDataMgr.h"

DESCRIBE_COMPONENT(BattleTeamDataMgr, SingletonComponent<BattleTeamDataMgr>, FIELDS())
