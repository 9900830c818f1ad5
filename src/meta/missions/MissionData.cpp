/*
 * Keeps a mission's count and state and ties the state to the notices. IncreaseCount changes the
 * count and may call CheckComplete, which goes through SetState, where notices are added or
 * removed by the mission's kind and id.
 */
#include "meta/missions/MissionData.h"

#include <algorithm>

#include "meta/mail/NoticeMgr.h"
#include "store/platform/QWLogger.h"

// What counts towards which mission stands in MissionData_Progress.cpp.

NoticeType MissionData::GetNoticeType() const {
    if (IsDailyMission()) return NoticeType::MissionClear;
    if (IsWeeklyMission()) return NoticeType::WeeklyMissionClear;
    if (IsAchieveMission()) return NoticeType::AchieveClear;
    if (IsGuideMission()) return NoticeType::GuideClear;
    return IsPersonalMission() ? NoticeType::PersonalMissionClear : NoticeType::None;
}

void MissionData::SetIsNew(bool value) {
    if (!value && isNew()) _state = MissionState::InProgress;
}

bool MissionData::IsCanReqReward() const {
    // Relies on the order of MissionState: whatever stands from Complete to CompleteBadge can be
    // claimed.
    return _state >= MissionState::Complete && _state <= MissionState::CompleteBadge;
}

float MissionData::GetCompleteRate() const {
    // A target below 1 gives 0 rather than a division by zero.
    return GetMissionCount() < 1 ? 0 : static_cast<float>(_count) / static_cast<float>(GetMissionCount());
}

void MissionData::SetState(MissionState state, bool addNotice) {
    constexpr int32_t stepReached = 2;
    _state = state;
    // Tested first, so `addNotice` adds a notice even for WaitReward or End, which would otherwise
    // remove it.
    if (state == MissionState::Complete || addNotice) {
        if (IsAchieveMission()) QWLogger::Instance()->SendAchievement(GetID(), stepReached);
        NoticeMgr::Instance()->AddNotice(GetNoticeType(), GetID(), 0);
    } else if (state == MissionState::WaitReward || state == MissionState::End) {
        NoticeMgr::Instance()->RemoveNotice(GetNoticeType(), GetID());
    }
}

void MissionData::IncreaseCount(int32_t num, bool checkComplete, bool checkOver, bool checkUnder) {
    // Summed in 64 bits, so that a large `num` cannot overflow before the clamp. With a target of
    // 10, a count of 8 and 5 more give 10, and the count does not fall below 0. Trophies skip the
    // clamp and may pass their target.
    int64_t count = int64_t{_count} + num;
    if (!IsTrophyMission()) count = std::clamp<int64_t>(count, 0, std::max(GetMissionCount(), 0));
    _count = static_cast<int32_t>(count);
    if (checkComplete) CheckComplete(checkOver, checkUnder);
}

bool MissionData::CheckComplete(bool checkOver, bool checkUnder) {
    // Reaching the target counts from below with `checkOver` and from above with `checkUnder`;
    // with neither, the mission never completes here.
    if (!(checkOver && _count >= GetMissionCount()) && !(checkUnder && _count <= GetMissionCount()))
        return false;
    SetState(MissionState::Complete, false);
    return true;
}
