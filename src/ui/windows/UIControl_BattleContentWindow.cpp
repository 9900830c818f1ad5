#include "ui/windows/UIControl_BattleContentWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/platform/Log.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_BattleContentWindow, Component, FIELDS(mapID, openWindowType),
                   OPERATIONS(OpenBattleContentWindow))

void UIControl_BattleContentWindow::OpenBattleContentWindow() {
    const DataRef<GDS_BattleMap> map = mapID > 0 ? GameDB::Instance()->FindBattleMap(mapID) : nullptr;
    if (map) {
        BattleDataMgr::Instance()->SetBattleHandle(map->MapType, mapID, 0);
        UIMgr::Instance()->OpenWindow(openWindowType);
    } else if (Log::IsDebugBuild()) {
        Log::Error("unknown mapid = " + std::to_string(mapID));
    }
}
