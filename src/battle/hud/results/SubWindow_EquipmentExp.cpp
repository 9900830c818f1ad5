#include "battle/hud/results/SubWindow_EquipmentExp.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/ui/Text.h"
#include "roster/heroes/TeamMgr.h"
#include "screens/items/equipment/HeroInfoEquipSlots.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SubWindow_EquipmentExp, SubWindow, FIELDS(equipslotList, addExp))

Routine SubWindow_EquipmentExp::OnProcess_Open() {
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
        Helper_UI::Write(addExp, std::to_string(stage->sectorResult.itemExp));
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    for (size_t i = 0; i < std::min(team.size(), equipslotList.size()); ++i)
        equipslotList[i]->onprocessOpen(team[i]);
    co_await NextFrame();
}

Routine SubWindow_EquipmentExp::OnProcess_Close() { co_await NextFrame(); }
