/*
 * Holds the mission, achievement and mail methods of QWNetworkMgr. The daily list is requested and
 * loaded into MissionMgr; the other methods only call NotBuilt().
 */
#include "core/NotBuilt.h"
#include "meta/MissionMgr.h"
#include "net/packets/MissionPackets.h"
#include "net/requests/Send.h"

void QWNetworkMgr::SendMissionDailyRequest() {
    // The handler is a template argument and takes the reply as a typed object, so it does not
    // parse JSON or call AcceptedReply itself.
    Send<&QWNetworkMgr::OnRecvMissionDaily>(CS_MissionDailyRequest{});
}

void QWNetworkMgr::SendMissionDailyChange(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMissionWeeklyReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionWeeklyRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMissionPersonalReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendGuideMissionReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAchieveReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAchieveRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMailList(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendMailRecv(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendMailRecvAll(const std::vector<uint64_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMailDelete(uint64_t) { NotBuilt(); }

// A new day of missions.
void QWNetworkMgr::OnRecvMissionDaily(const SC_MissionDailyRequest& reply) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    // The reset comes before the additions, which it could otherwise undo, and it runs even when
    // the reply has no list.
    missions->ResetDailyMission(reply.dailymissionresetcount);
    if (!reply.dailymissionlist) return;
    for (const Shared<ServerDefMission>& mission : *reply.dailymissionlist) {
        // Must precede AddDailyMission: a record that arrived with short keys still has id 0 and
        // count 0 until it is converted.
        mission->Convert();
        missions->AddDailyMission(mission);
    }
}
