/*
 * Turns a mission of whatever kind into the texts and rewards that screens show. Guide missions
 * differ in their title, which is made from their place in MissionMgr's list; the others use their
 * own text key. The rewards come from whichever table row the mission has.
 */
#include "meta/missions/Helper_Mission.h"

#include <algorithm>

#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/Rewards.h"
#include "net/account/Helper_Account.h"
#include "ui/Localized.h"

int32_t Helper_Mission::GetGuideNumber(int32_t id) {
    const auto& steps = MissionMgr::Instance()->_guideMissions;
    const auto step = std::ranges::find(steps, id, [](const auto& each) { return each->GetID(); });
    // The first step gives 1. An id that is not in the list gives one more than its length, so 11
    // for a guide of 10 steps.
    return static_cast<int32_t>(step - steps.begin()) + 1;
}

std::string Helper_Mission::GetTitle(const MissionData& mission) {
    return mission.IsGuideMission()
               ? Localized("guide_title", {std::to_string(GetGuideNumber(mission.GetID()))})
               : Localized(mission.GetInName());
}

std::string Helper_Mission::GetDesc(const MissionData& mission) {
    // The text gets the target count as its first value and the mission's parameter as its second.
    return Localized(mission.GetInName() + "_desc",
                     {Helper_Account::ConvertGoodsNumber(mission.GetMissionCount()),
                      Helper_Account::ConvertGoodsNumber(mission.GetMissionParam())});
}

Shared<Rewards> Helper_Mission::GetRewards(const MissionData& mission) {
    // Each kind of mission overrides just one of these getters and the others return null, so the
    // order of the tests does not matter.
    if (const auto row = mission.GetMissionScript()) return Rewards::GetRewards(*row, false);
    if (const auto row = mission.GetAchieveScript()) return Rewards::GetRewards(*row);
    if (const auto row = mission.GetGuideMissionScript()) return Rewards::GetRewards(*row);
    if (const auto row = mission.GetWeeklyMissionScript()) return Rewards::GetRewards(*row);
    if (const auto row = mission.GetPersonalMissionScript()) return Rewards::GetRewards(*row);
    return nullptr;
}
