#include "meta/missions/MissionWindow.h"

#include "core/managers/GameMgr.h"
#include "meta/missions/MissionItemGroup.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "ui/localize/TextWidgets.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/widgets/UIBadge.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MissionWindow, MainWindow,
                   FIELDS(toggleGroup, missionItemGroup, _dailyMissionComplete, _weeklyMissionComplete,
                          _achievementComplete, _helpList))

Routine MissionWindow::OnProcess_Open() {
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    MissionMgr::Instance()->ClearNewTabMarks(false);
    MissionMgr::Instance()->ClearProgressingTrophyMissions();
    Init();
    UpdateToggleCompleteIcon();
    // A mission that follows a claimed one, or takes a changed one's place, may be done already.
    for (auto* const event :
         {&MissionMgr::eventReceiveReward, &MissionMgr::onAddDailyMission, &MissionMgr::onAddWeeklyMission})
        ListenWhileOpen(*event, Bind<&MissionWindow::OnReceiveReward>(this));
    ListenWhileOpen(GameMgr::eventNewDay, Bind<&MissionWindow::ChangedDayOfWeek>(this));
    ListenWhileOpen(ToggleGroupUI::eventClickToggle, Bind<&MissionWindow::OnClickToggle>(this));
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind<&MissionWindow::UpdateLocks>(this));
    UpdateCategoryTab(false);
    co_return;
}

Routine MissionWindow::OnProcess_Close() {
    MissionMgr::Instance()->ClearNewTabMarks(true);
    if (std::exchange(_isDailyLocked, false))
        MissionMgr::Instance()->selectMissionCategoryType = MissionCategoryType::None;
    co_return;
}

void MissionWindow::Init() { missionItemGroup->Init(); }

void MissionWindow::ChangedDayOfWeek() {
    missionItemGroup->SetActiveScroll();
    UpdateToggleCompleteIcon();
}

void MissionWindow::UpdateCategoryTab(bool closeNoticeSubWindow) {
    MissionCategoryType category = MissionMgr::Instance()->selectMissionCategoryType;
    if (category == MissionCategoryType::None) category = MissionCategoryType::dailyMission;
    _isDailyLocked = !ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::DailyMission);
    if (_isDailyLocked ||
        (category != MissionCategoryType::dailyMission && category != MissionCategoryType::week))
        category = MissionCategoryType::achieve;
    toggleGroup->SetToggleOnIndex(ToInt(category));
    missionItemGroup->SetToggle(-1, ToInt(category), toggleGroup, false);
    if (closeNoticeSubWindow && UIMgr::Instance()->IsActiveSubWindow(SubWindowType::noticeWindow))
        UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::noticeWindow);
}

void MissionWindow::OnClickToggle(int32_t prev_index, int32_t cur_index, Ref<ToggleGroupUI> groupUI) {
    if (groupUI == toggleGroup) missionItemGroup->OnClickToggle(prev_index, cur_index, groupUI);
}

// The guide's window may have lain over this one, and a claim in it opened a tab.
void MissionWindow::UpdateLocks(SubWindowType) {
    for (const Ref<LockContentUI>& lock : GetObject()->GetComponentsInChildren<LockContentUI>(false))
        lock->UpdateUnlock(false);
}

void MissionWindow::UpdateToggleCompleteIcon() {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    _dailyMissionComplete->Init(missions->GetNumDailyMissionComplete());
    _weeklyMissionComplete->Init(missions->GetNumWeeklyMissionComplete());
    _achievementComplete->Init(missions->GetNumAchieveMissionComplete());
}
