/*
 * Orders missions step by step: a group or align type decides first, then in some lists the
 * progress, and the id settles what is still equal.
 */
#include "meta/missions/MissionComparers.h"

#include "meta/missions/MissionData.h"

namespace {

template <class T> int32_t Ascending(T left, T right) { return left < right ? -1 : right < left ? 1 : 0; }

int32_t GroupOf(const MissionData& mission) {
    // isNew has to be asked first, because IsInProgress is true for new missions as well.
    return mission.isNew() ? 0 : mission.IsCanReqReward() ? 1 : mission.IsInProgress() ? 2 : 3;
}

int32_t ByID(const MissionData& left, const MissionData& right) {
    return left.GetID() < right.GetID() ? -1 : 1;
}

}  // namespace

int32_t MissionDataComparer::Compare(const MissionData& left, const MissionData& right) {
    if (const int32_t order = Ascending(GroupOf(left), GroupOf(right))) return order;
    // Left and right are swapped to put the higher rate first: 0.8 comes before 0.3.
    if (const int32_t order = Ascending(right.GetCompleteRate(), left.GetCompleteRate())) return order;
    return ByID(left, right);
}

int32_t PersonalMissionDataComparer::Compare(const MissionData& left, const MissionData& right) {
    // Groups 2 and 3 count as one here, so a personal mission past its claim keeps its place by id
    // among those in progress.
    if (const int32_t order = Ascending(std::min(GroupOf(left), 2), std::min(GroupOf(right), 2)))
        return order;
    return ByID(left, right);
}

int32_t AchieveDataComparer::Compare(const AchieveData& left, const AchieveData& right) {
    if (left.alignType != right.alignType) return Ascending(left.alignType, right.alignType);
    // Only entries without an align type are compared by count, the larger first.
    if (left.alignType == MissionAlignType::None && left.count != right.count)
        return Ascending(right.count, left.count);
    return Ascending(left.id, right.id);
}
