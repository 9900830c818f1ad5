#include "data/GameDB.h"
#include "data/tables/MissionTables.h"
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
    reply.dailymissionlist =
        MakeShared<std::vector<Shared<ServerDefMission>>>(*player.daily.dailymissionlist);
    std::erase_if(*reply.dailymissionlist, [](const auto& mission) { return mission->isreward != 0; });
}

// Another of those that the player does not have today.
void MissionDailyChange(Call& call, const CS_MissionDailyChange& request, SC_MissionDailyChange& reply) {
    SC_MissionDailyRequest& daily = call.player().daily;
    ServerDefMission* const mission = Find(daily.dailymissionlist, &ServerDefMission::id, request.id);
    if (mission == nullptr || mission->isreward != 0) throw Refusal{"network_err_mission"};
    std::vector<int32_t> others;
    for (const auto& [id, row] : call.rules.tables.DB_MissionMgr.DataList)
        if (!Find(daily.dailymissionlist, &ServerDefMission::id, id)) others.push_back(id);
    if (others.empty() || daily.dailymissionresetcount >= GameDB::MaxResetMission)
        throw Refusal{"network_err_limit"};
    *mission = {.id = others[static_cast<size_t>(call.rules.Roll(static_cast<int32_t>(others.size())))],
                .isnew = 1};
    reply = {.id = request.id,
             .dailymissionresetcount = ++daily.dailymissionresetcount,
             .timedailymissionreset = daily.timedailymissionreset,
             .dailymission = MakeShared<ServerDefMission>(*mission)};
    Holdings(call).missions().Count(GDE_MissionType::DailyMissionChange);
}

// ---- Claims ----

// Marks the mission as claimed and gives its experience and its reward. Refuses one that is not done.
template <class Record, class Row, class Reply>
Record& Claim(Call& call, const ServerList<Record>& missions, const DataRef<Row>& row, Reply& reply) {
    Record* const mission = row ? Find(missions, &Record::id, row->ID) : nullptr;
    bool isDone = mission != nullptr && mission->count >= row->MissionCount;
    if constexpr (requires { row->ForceComplete; }) isDone |= mission != nullptr && row->ForceComplete;
    if (!isDone || mission->isreward != 0) throw Refusal{"network_err_mission"};
    mission->isreward = 1;
    reply.id = row->ID;

    Holdings holdings(call);
    reply.rewardlist = MakeShared<std::vector<Shared<ServerDefReward>>>();
    const auto give = [&](GDE_RewardType type, int32_t count, int32_t id = 0, int32_t level = 1) {
        if (const auto reward = count > 0 ? holdings.Give(type, id, count, level) : nullptr)
            reply.rewardlist->push_back(reward);
    };
    if constexpr (requires { row->Exp; }) give(GDE_RewardType::TeamExp, row->Exp);
    if constexpr (requires { row->TeamExp; }) give(GDE_RewardType::TeamExp, row->TeamExp);
    give(row->ClearRewardType, row->ClearRewardCount, row->ClearRewardID, std::max(row->ClearRewardLevel, 1));
    return *mission;
}

// The next step of a chain takes the place of the one that was claimed, and counts on from there.
template <class Record> Shared<Record> GoOn(Record& mission, int32_t nextID) {
    if (nextID == 0) return nullptr;
    mission = {.id = nextID, .count = mission.count, .isnew = 1};
    return MakeShared<Record>(mission);
}

// The game begins a chain of weekly missions by itself as soon as it has opened.
Shared<ServerDefUnlockContent> Unlock(Call& call, int32_t id) {
    SC_AccountLogin& state = call.player().state;
    const GameDB& tables = call.rules.tables;
    if (id == 0 || Find(state.unlockcontentlist, &ServerDefUnlockContent::id, id)) return nullptr;
    for (const auto& [missionID, row] : tables.DB_WeeklyMissionMgr.DataList)
        if (row->ReqContentsID == id && !tables.GetPrevWeeklyMission(missionID))
            Add(state.weeklymissionlist).id = missionID;
    Add(state.unlockcontentlist).id = id;
    return state.unlockcontentlist->back();
}

void MissionDailyReward(Call& call, const CS_MissionDailyReward& request, SC_MissionDailyReward& reply) {
    const DataRef<GDS_Mission> row = call.rules.tables.FindMission(request.id);
    Claim(call, call.player().daily.dailymissionlist, row, reply);
    Holdings(call).Give(GDE_RewardType::FreeGem, 0, reply.freegem = row->ClearRewardFreeGem);
    Holdings(call).Give(GDE_RewardType::MissionToken, 0, reply.missiontoken = row->ClearRewardMissionToken);
}

void MissionWeeklyReward(Call& call, const CS_MissionWeeklyReward& request, SC_MissionWeeklyReward& reply) {
    const DataRef<GDS_WeeklyMission> row = call.rules.tables.FindWeeklyMission(request.id);
    ServerDefMission& mission = Claim(call, call.player().state.weeklymissionlist, row, reply);
    reply.newmission = GoOn(mission, row->NextAchieveID);
}

void AchieveReward(Call& call, const CS_AchieveReward& request, SC_AchieveReward& reply) {
    const DataRef<GDS_Achieve> row = call.rules.tables.FindAchieveToID(request.id);
    ServerDefAchieve& achieve = Claim(call, call.player().state.achievelist, row, reply);
    reply.newunlockcontent = Unlock(call, row->ContentsUnlockID);
    reply.newachieve = GoOn(achieve, row->NextAchieveID);
}

void GuideMissionReward(Call& call, const CS_GuideMissionReward& request, SC_GuideMissionReward& reply) {
    SC_AccountLogin& state = call.player().state;
    const DataRef<GDS_GuideMission> row = call.rules.tables.FindGuideMissionToID(request.id);
    Claim(call, state.guidemissionlist, row, reply);
    reply.newunlockcontent = Unlock(call, row->UnlockContentsID);
    if (!call.rules.tables.FindGuideMissionToID(row->NextMission)) return;
    Add(state.guidemissionlist).id = row->NextMission;
    Holdings(call).missions().CountClearedMaps();
    reply.newguidemission = state.guidemissionlist->back();
}

const CommandTable commands{
    Command::For<&MissionDailyRequest>("mission_daily_request"),
    Command::For<&MissionDailyChange>("mission_daily_change"),
    Command::For<&MissionDailyReward>("mission_daily_reward"),
    Command::For<&MissionWeeklyReward>("mission_weekly_reward"),
    Command::For<&AchieveReward>("mission_achieve_reward"),
    Command::For<&GuideMissionReward>("mission_guide_reward"),
};

}  // namespace
