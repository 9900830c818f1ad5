#include "meta/missions/SubWindow_Guide.h"

#include "meta/missions/MissionMgr.h"
#include "ui/lists/ScrollContent_Slots.h"

DESCRIBE_COMPONENT(SubWindow_Guide, SubWindow, FIELDS(_missionScroll))

Routine SubWindow_Guide::OnProcess_Open() {
    Init();
    ListenWhileOpen(MissionMgr::eventReceiveReward, Bind<&SubWindow_Guide::OnReceiveReward>(this));
    ListenWhileOpen(MissionMgr::onChangeCurGuideMission, Bind<&SubWindow_Guide::OnChangeCurMission>(this));
    co_return;
}

void SubWindow_Guide::Init() {
    const auto steps = static_cast<int32_t>(MissionMgr::Instance()->_guideMissions.size());
    _missionScroll->eventItemUpdate = Bind<&SubWindow_Guide::OnMissionScrollUpdateItem>(this);
    _missionScroll->TryListUpdate(steps);
    int32_t top = MissionMgr::Instance()->GetCurGuideMissionIndex();
    if (top >= 4) top -= 2;
    if (top > steps - 2) top -= 2;
    _missionScroll->SelectedItemIndex(top);
}

void SubWindow_Guide::OnMissionScrollUpdateItem(int32_t item_index, Ref<MissionItem> guideItem) {
    guideItem->Init(MissionMgr::Instance()->GetGuideMissionDataWithIndex(item_index));
}

void SubWindow_Guide::OnReceiveReward(Shared<MissionData>) { _missionScroll->TryListUpdate(); }
