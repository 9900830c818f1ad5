/*
 * Draws one day of the attendance board: its gift, its number, its background and its stamp. The
 * window fills the cell with Init, then sets the stamp, then the background. For the newest day
 * the stamp does not simply appear but is played by a routine after a short wait.
 */
#include "meta/missions/AttendanceListItem.h"

#include "data/tables/RewardTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "meta/rewards/RewardItem.h"
#include "net/account/AccountMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/items/Helper_Item.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(AttendanceListItem, Component,
                   FIELDS(clearAni, todayEffectImage, rewardItem, dayText, _imgTab))

void AttendanceListItem::Init(const DataRef<GDS_Check_Attendance>& attendance_script, bool) {
    // The same row a second time changes nothing, and an empty one leaves the cell as it was.
    if (!attendance_script || attendance_script == _attendanceScript) return;
    _attendanceScript = attendance_script;
    const GDS_Check_Attendance& row = *attendance_script;
    Helper_Item::SetReward(rewardItem, row.RewardType, row.RewardID, row.RewardCount, false, 0);
    dayText->SetText(std::to_string(row.ID));
}

void AttendanceListItem::SetTabImage(const Ref<Sprite>& tab, AttendanceDayType dayType) {
    // Indexed by AttendanceDayType, so the order here must follow DAY, WEEK, MONTH, COMPLETE.
    constexpr Color32 colors[] = {colorAttendanceDay, colorAttendanceWeek, colorAttendanceMonth,
                                  colorAttendanceComplete};
    _imgTab->SetSprite(tab);
    dayText->SetColor(colors[static_cast<size_t>(dayType)]);
    dayText->SetShadow({0, 0, 0, 0.7f}, dayType == AttendanceDayType::DAY ? Vector2{} : Vector2{0, -1.5f});
    if (dayType == AttendanceDayType::COMPLETE) rewardItem->SetCountTextColor(colorAttendanceComplete);
}

void AttendanceListItem::SetActiveClearImage(int32_t index, bool active, bool is_clear_ani) {
    if (!clearAni) return;
    Helper_UI::SetActive(clearAni, active);
    // `index` counts from 0 and lastAttendanceDay from 1: with the 7th as the last day, only the
    // cell with index 6 plays its stamp.
    if (!is_clear_ani || index + 1 != AccountMgr::Instance()->lastAttendanceDay) return;
    Helper_UI::SetActive(todayEffectImage, true);
    // As the last sibling it is drawn over its neighbours, so they do not cover the effect.
    GetObject()->SetAsLastSibling();
    StartRoutine(OnProcess_Stamp());
}

Routine AttendanceListItem::OnProcess_Stamp() {
    // The stamp's object is active already, so it is made transparent for the half second before
    // the sound and the animation start together.
    if (const Ref<CanvasGroup> stamp = clearAni->GetComponent<CanvasGroup>()) stamp->SetAlpha(0);
    co_await WaitSeconds(0.5f);
    SoundMgr::Instance()->PlayUISound(UISoundType::Stamp);
    clearAni->SetEnabled(true);
}
