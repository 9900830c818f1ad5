/*
 * Builds the board of 28 days from the attendance table and lastAttendanceDay. If isClearAin is
 * set, InitListItem marks the last day as new and collects its gift in rewardInfos;
 * OnProcess_Touch, started after it, waits for the stamp and then hands the gift to the reward
 * window. Until that wait is over the close button does nothing. AutoPopupMgr's isAttendance is
 * true from opening to closing.
 */
#include "meta/missions/AttendanceWindow.h"

#include "data/GameDB.h"
#include "data/tables/RewardTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/RectTransform.h"
#include "meta/missions/AttendanceListItem.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/Rewards.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(AttendanceWindow, SubWindow,
                   FIELDS(temprewardItem, parentTr, tabDay, tabWeek, tabMonth, tabComplete),
                   OPERATIONS(OnClickClose))

namespace {

constexpr int32_t daysOfBoard = 28;
constexpr int32_t daysOfRow = 7;

// By hand: a layout would move today, which is drawn last, to the end.
void Place(RectTransform& cell, int32_t index) {
    const Vector2 size = cell.GetSizeDelta();
    // Seven cells to a row, with rows going down, hence the minus: index 9 is column 2 of row 1,
    // at twice the width and minus one height.
    cell.SetAnchoredPosition(
        {size.x * static_cast<float>(index % daysOfRow), -size.y * static_cast<float>(index / daysOfRow)});
}

}  // namespace

Routine AttendanceWindow::OnProcess_Open() {
    rewardInfos = nullptr;
    // This may fill rewardInfos, so it has to come after the reset above and before the routine
    // that reads it.
    InitListItem();
    temprewardItem->SetActive(false);
    _isTouch = false;
    StartRoutine(OnProcess_Touch());
    AutoPopupMgr::Instance()->isAttendance = true;
    AccountMgr::Instance()->IsTodayAttendance = false;
    co_return;
}

Routine AttendanceWindow::OnProcess_Close() {
    AutoPopupMgr::Instance()->isAttendance = false;
    rewardInfos = nullptr;
    co_return;
}

Routine AttendanceWindow::OnProcess_Touch() {
    // Longer than the half second that a cell waits before its stamp, so the reward window opens
    // after the stamp has begun.
    co_await WaitSeconds(1.2f);
    if (rewardInfos) {
        // The rewards are put in place before the popup is queued and opened.
        MissionMgr::Instance()->_latestRewards = rewardInfos;
        AutoPopupMgr::Instance()->InsertAutoPopup(0, SubWindowType::reward);
        AutoPopupMgr::Instance()->OpenAutoPopupList();
    }
    _isTouch = true;
}

void AttendanceWindow::OnClickClose() {
    if (_isTouch) CloseWindow();
}

void AttendanceWindow::InitListItem() {
    const int32_t lastDay = AccountMgr::Instance()->lastAttendanceDay;
    // Reading the flag also clears it, so opening the board again shows the day as stamped,
    // without animation or gift.
    const bool hasNewStamp = std::exchange(*isClearAin, false);
    for (int32_t day = 1; day <= daysOfBoard; ++day) {
        const DataRef<GDS_Check_Attendance> row = GameDB::Instance()->FindCheckAttendanceMgr(day);
        if (!row) continue;
        const Ref<AttendanceListItem> item =
            Helper_UI::ShowCopy<AttendanceListItem>(temprewardItem, parentTr);
        Place(item->GetObject()->GetRect(), day - 1);
        item->Init(row, false);
        item->SetActiveClearImage(day - 1, lastDay >= day, hasNewStamp);
        const bool isNew = hasNewStamp && day == lastDay;
        if (isNew) {
            rewardInfos = Rewards::GetRewards(RewardPopupType::Attendance, 0);
            rewardInfos->AddRewardInfo(row->RewardType, row->RewardCount, row->RewardID);
        }
        // A day stamped just now keeps its own background. With day 5 as the last, days 1 to 4
        // look complete; day 5 does so too only when its stamp is not new.
        ShowBackground(*item, day, !isNew && lastDay >= day);
    }
}

void AttendanceWindow::ShowBackground(AttendanceListItem& item, int32_t day, bool isPast) {
    using enum AttendanceListItem::AttendanceDayType;
    if (isPast) return item.SetTabImage(tabComplete, COMPLETE);
    // Must come before the test for 14, which 28 would pass as well. That leaves day 14 as the
    // only one with the week's background.
    if (day == daysOfBoard) return item.SetTabImage(tabMonth, MONTH);
    if (day % 14 == 0) return item.SetTabImage(tabWeek, WEEK);
    item.SetTabImage(tabDay, DAY);
}
