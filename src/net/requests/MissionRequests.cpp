#include "core/NotBuilt.h"
#include "meta/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/packets/MissionPackets.h"
#include "net/requests/AcceptedReply.h"

void QWNetworkMgr::SendMissionDailyRequest() {
    if (IsClientMode()) return;
    SendRequest(MakeShared<CS_MissionDailyRequest>(), Bind<&QWNetworkMgr::OnRecvMissionDaily>(this));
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

void QWNetworkMgr::OnRecvMailDelete(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailList(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailRecv(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailRecvAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAchieveReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAchieveRewardAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDailyChange(int32_t, std::string, std::string, std::string) { NotBuilt(); }

// A new day of missions.
void QWNetworkMgr::OnRecvMissionDaily(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_MissionDailyRequest> reply = AcceptedReply<SC_MissionDailyRequest>(errorCode, result);
    if (!reply) return;
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    missions->ResetDailyMission(reply->dailymissionresetcount);
    if (!reply->dailymissionlist) return;
    for (const Shared<ServerDefMission>& mission : *reply->dailymissionlist) {
        mission->Convert();
        missions->AddDailyMission(mission);
    }
}

void QWNetworkMgr::OnRecvMissionDailyReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDailyRewardAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvGuideMissionReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionPersonReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDWeeklyReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionWeeklyRewardAll(int32_t, std::string, std::string, std::string) {
    NotBuilt();
}
