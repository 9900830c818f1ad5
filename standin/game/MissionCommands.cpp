#include "data/GameDB.h"
#include "data/MissionTables.h"
#include "Holdings.h"
#include "net/packets/MissionPackets.h"

namespace {

// Other missions every day, picked by the date.
void BeginDay(Player& player, const GameDB& tables, int32_t now) {
    const int32_t today = now / 86400;
    player.daily.timedailymission = today * 86400;
    player.daily.timedailymissionreset = today * 86400;
    player.daily.dailymissionresetcount = 0;
    player.daily.dailymissionlist = MakeShared<std::vector<Shared<ServerDefMission>>>();
    std::vector<int32_t> ids;
    for (const auto& [id, row] : tables.DB_MissionMgr.DataList) ids.push_back(id);
    for (int32_t i = 0; i < GameDB::MaxMissionCount && i < static_cast<int32_t>(ids.size()); ++i) {
        const Shared<ServerDefMission> mission = MakeShared<ServerDefMission>();
        mission->id = ids[static_cast<size_t>(today * GameDB::MaxMissionCount + i) % ids.size()];
        mission->isnew = 1;
        player.daily.dailymissionlist->push_back(mission);
    }
}

void MissionDailyRequest(Call& call, const CS_MissionDailyRequest&, SC_MissionDailyRequest& reply) {
    Player& player = call.player();
    const int32_t now = call.rules.Now();
    if (player.daily.timedailymission / 86400 != now / 86400) BeginDay(player, call.rules.tables, now);
    reply = player.daily;
}

// A step that asks for one map is done at once when that map has been won already.
Shared<ServerDefGuideMission> BeginGuideStep(Call& call, const GDS_GuideMission& row) {
    Add(call.player().state.guidemissionlist).id = row.ID;
    const bool isHard = row.MissionType == GDE_MissionType::Map_AventureHard;
    if ((isHard || row.MissionType == GDE_MissionType::Map_Aventure) &&
        Holdings(call).FindClearedMap(isHard ? GDE_MapType::AdventureHard : GDE_MapType::Adventure,
                                      row.MissionParam))
        Holdings(call).CountForGuide(row.MissionType, row.MissionParam);
    return call.player().state.guidemissionlist->back();
}

void GuideMissionReward(Call& call, const CS_GuideMissionReward& request, SC_GuideMissionReward& reply) {
    SC_AccountLogin& state = call.player().state;
    ServerDefGuideMission* const step = Find(state.guidemissionlist, &ServerDefGuideMission::id, request.id);
    const DataRef<GDS_GuideMission> row = call.rules.tables.FindGuideMissionToID(request.id);
    if (!row || step == nullptr || step->isreward != 0 ||
        (step->count < row->MissionCount && !row->ForceComplete))
        throw Refusal{"network_err_mission"};
    step->isreward = 1;
    reply.id = row->ID;
    Holdings holdings(call);
    Add(reply.rewardlist) = *holdings.Give(GDE_RewardType::TeamExp, 0, row->Exp);
    if (const auto reward = holdings.Give(row->ClearRewardType, row->ClearRewardID, row->ClearRewardCount,
                                          std::max(row->ClearRewardLevel, 1)))
        reply.rewardlist->push_back(reward);
    if (row->UnlockContentsID != 0 &&
        !Find(state.unlockcontentlist, &ServerDefUnlockContent::id, row->UnlockContentsID)) {
        Add(state.unlockcontentlist).id = row->UnlockContentsID;
        reply.newunlockcontent = state.unlockcontentlist->back();
    }
    if (const DataRef<GDS_GuideMission> next = call.rules.tables.FindGuideMissionToID(row->NextMission))
        reply.newguidemission = BeginGuideStep(call, *next);
}

const CommandTable commands{
    Command::For<&MissionDailyRequest>("mission_daily_request"),
    Command::For<&GuideMissionReward>("mission_guide_reward"),
};

}  // namespace
