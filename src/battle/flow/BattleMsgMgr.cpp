#include "battle/flow/BattleMsgMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleMsgMgr, SingletonComponent<BattleMsgMgr>, FIELDS())

void BattleMsgMgr::EndSector() { NotBuilt(); }
