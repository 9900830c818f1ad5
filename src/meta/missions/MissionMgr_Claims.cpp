#include "data/GameDB.h"
#include "data/tables/StoryTables.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/PlayerData.h"
#include "story/StoryMgr.h"
#include "ui/windows/UIMgr.h"

// Asking for the reward of one mission, and the stories that personal missions tell before that.

namespace {

constexpr float fadeTime = 0.3f;

void SendClaim(const MissionData& mission) {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    if (mission.IsAchieveMission()) return network->SendAchieveReward(mission.GetID());
    if (mission.IsDailyMission()) return network->SendMissionDailyReward(mission.GetID());
    if (mission.IsWeeklyMission()) return network->SendMissionWeeklyReward(mission.GetID());
    if (mission.IsPersonalMission()) return network->SendMissionPersonalReward(mission.GetID());
    network->SendGuideMissionReward(mission.GetID());
}

}  // namespace

// The manager waits, since the row or popup that asked may be gone by then.
void MissionMgr::Claim(const Mission& mission) {
    ++_claimsUnderWay;
    const auto answered = [this, mission](const ReplyOutcome& reply) {
        OnClaimAnswered(mission, reply.IsAccepted());
    };
    if (!AwaitReply(
            *this, [&] { SendClaim(*mission); }, Bind(this, answered)))
        OnClaimAnswered(mission, false);
}

void MissionMgr::OnClaimAnswered(const Mission& mission, bool isAccepted) {
    --_claimsUnderWay;
    if (isAccepted) return;
    if (mission->_state == MissionState::WaitReward) {
        mission->_state = MissionState::CompleteBadge;
        NoticeMgr::Instance()->AddNotice(mission->GetNoticeType(), mission->GetID(), 0);
    }
    eventReceiveReward.Raise(mission);
    AutoPopupMgr::Instance()->OpenAutoPopupList();
}

bool MissionMgr::RunPersonalStoryDialog(const Mission& data) {
    const DataRef<GDS_PersonalMission> row = data ? data->GetPersonalMissionScript() : nullptr;
    const DataRef<GDS_Story> story = row ? GameDB::Instance()->GetStory(row->DialogID) : nullptr;
    if (!story || story->StoryType != GDE_StoryType::Dialog || _personalStory.IsRunning()) return false;
    StartRoutine(_personalStory, LoadPersonalStory(story, data->GetID(), data->IsCompleteEnd()));
    return true;
}

Routine MissionMgr::LoadPersonalStory(DataRef<GDS_Story> story, int32_t personalMissionID, bool enableSkip) {
    const Ref<StoryMgr> stories = StoryMgr::Instance();
    const Callback<void()> nothing;
    stories->EndDialog = false;
    PlayerData::instance()->AddSeenCine(story->ID);
    UIMgr::Instance()->FadeInOut(fadeTime, 0.1f, 0.3f, nothing);
    co_await WaitSeconds(fadeTime);
    StartRoutine(stories->LoadStoryDialog(story, nullptr, nullptr, CineType::PersonalStory, personalMissionID,
                                          enableSkip, fadeTime));
    while (!stories->EndDialog) co_await NextFrame();
    UIMgr::Instance()->FadeInOut(fadeTime, 0.1f, 0.2f, nothing);
    co_await WaitSeconds(fadeTime);
    OnEndPersonalDialog(personalMissionID);
}

void MissionMgr::OnEndPersonalDialog(int32_t personalMissionID) {
    const Mission mission = GetPersonalMissionData(personalMissionID);
    if (!mission) return;
    PlayerData::instance()->AddSeenCine(mission->GetPersonalMissionScript()->DialogID);
    if (!mission->IsCanReqReward()) return;
    mission->SetState(MissionState::WaitReward, false);
    Claim(mission);
}
