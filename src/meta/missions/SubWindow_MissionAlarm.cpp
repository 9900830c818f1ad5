#include "meta/missions/SubWindow_MissionAlarm.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/WidgetAnimator.h"
#include "meta/missions/MissionItem.h"
#include "meta/missions/MissionMgr.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_MissionAlarm, SubWindow, FIELDS(tempItem, corner))

constexpr float betweenRows = 0.25f;

Routine SubWindow_MissionAlarm::OnProcess_Open() {
    Helper_UI::SetActive(tempItem, false);
    AddMissions(MissionMgr::Instance()->_missionAlarmDatas);
    const Ref<UIMgr> windows = UIMgr::Instance();
    // This window is the topmost itself by now.
    if (windows->IsOpenWindowList(WindowType::winReward) &&
        !windows->IsActiveSubWindow(SubWindowType::runeEnhance))
        AddMissions(BattleDataMgr::Instance()->GetTotalKillMissionDatas());
    Init();
    co_await OnProcessMissionAlarm();
    co_await WaitSeconds(delay - betweenRows);
    CloseWindow();
}

Routine SubWindow_MissionAlarm::OnProcess_Close() {
    for (const Ref<SceneObject>& row : std::exchange(_objList, {})) Destroy(row);
    _missionList.clear();
    BattleDataMgr::Instance()->ClearTotalKillMissionDatas();
    MissionMgr::Instance()->_missionAlarmDatas.clear();
    co_return;
}

// The key, or the close button that acts like it, was meant for what lies beneath.
void SubWindow_MissionAlarm::OnEscapeProcess() {
    CloseWindow();
    GameMgr::OnEscapeFunc();
}

// One that several finds have counted for is reported for each.
void SubWindow_MissionAlarm::AddMissions(const std::vector<Shared<MissionData>>& missions) {
    for (const Shared<MissionData>& mission : missions)
        if (std::ranges::count(_missionList, mission) == 0) _missionList.push_back(mission);
}

void SubWindow_MissionAlarm::Init() {
    const Ref<SceneObject> model = tempItem->GetObject();
    delay = model->GetComponent<WidgetAnimator>()->GetFirstClipLength();
    const bool isResult = UIMgr::Instance()->IsOpenWindowList(WindowType::winReward);
    if (isResult) GetComponent<Canvas>()->SetOrder(20);  // over the veil of a level that was gained
    for (const Shared<MissionData>& mission : _missionList)
        _objList.emplace_back(SceneObject::Copy(model, isResult || !corner ? model->GetParent() : corner))
            ->GetComponent<MissionItem>()
            ->Init(mission);
}

Routine SubWindow_MissionAlarm::OnProcessMissionAlarm() {
    co_await NextFrame();
    if (UIMgr::Instance()->IsActiveSubWindow(SubWindowType::reward)) {
        GetObject()->SetAsLastSibling();  // above its veil: what was won may have counted before it opened
        co_await WaitSeconds(1);
    }
    for (size_t i = 0; i < _objList.size(); ++i) {
        _objList[i]->SetActive(true);
        if (_objList.size() > 1) co_await WaitSeconds(betweenRows);
    }
    co_await NextFrame();
}
