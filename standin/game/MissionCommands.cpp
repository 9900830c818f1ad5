#include <set>

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/MissionTables.h"
#include "Holdings.h"
#include "Talents.h"
#include "net/packets/MissionPackets.h"

namespace {

// Daily missions that this player can do by now.
std::vector<int32_t> FindPossible(Call& call) {
    std::vector<int32_t> ids;
    for (const auto& [id, row] : call.rules.tables.DB_MissionMgr.DataList)
        if (Holdings(call).HasOpened(row->ReqContentsType)) ids.push_back(id);
    return ids;
}

// The game marks it as new, which the account does not remember: the player is told once.
template <class Record> Shared<Record> AsNew(Record record) {
    record.isnew = 1;
    return MakeShared<Record>(std::move(record));
}

// Other missions every day, picked by the date.
void BeginDay(Call& call) {
    Player& player = call.player();
    const int32_t today = call.rules.Today();
    player.daily.timedailymission = today * GameRules::secondsPerDay;
    player.daily.timedailymissionreset = player.daily.timedailymission;
    player.daily.dailymissionresetcount = 0;
    player.daily.dailymissionlist = MakeShared<std::vector<Shared<ServerDefMission>>>();
    const std::vector<int32_t> ids = FindPossible(call);
    for (int32_t i = 0; i < GameDB::MaxMissionCount && i < static_cast<int32_t>(ids.size()); ++i) {
        const size_t place = static_cast<size_t>(today * GameDB::MaxMissionCount + i) % ids.size();
        Add(player.daily.dailymissionlist).id = ids[place];
    }
}

// Those of today that are not claimed yet; none while they are locked.
template <class Reply> void TellDailyMissions(Call& call, Reply& reply) {
    Player& player = call.player();
    reply.dailymissionlist = MakeShared<std::vector<Shared<ServerDefMission>>>();
    if (!Holdings(call).HasOpened(GDE_ContentsType::DailyMission)) return;
    const bool isNewDay = player.daily.timedailymission / GameRules::secondsPerDay != call.rules.Today();
    if (isNewDay) {
        BeginDay(call);
        Holdings(call).missions().CountWhatIsDone();
    }
    reply.timedailymission = player.daily.timedailymission;
    reply.dailymissionresetcount = player.daily.dailymissionresetcount;
    reply.timedailymissionreset = player.daily.timedailymissionreset;
    for (const Shared<ServerDefMission>& mission : *player.daily.dailymissionlist)
        if (mission->isreward == 0) reply.dailymissionlist->push_back(isNewDay ? AsNew(*mission) : mission);
}

void MissionDailyRequest(Call& call, const CS_MissionDailyRequest&, SC_MissionDailyRequest& reply) {
    TellDailyMissions(call, reply);
}

// Another of those that the player does not have today.
void MissionDailyChange(Call& call, const CS_MissionDailyChange& request, SC_MissionDailyChange& reply) {
    SC_MissionDailyRequest& daily = call.player().daily;
    ServerDefMission* const mission = Find(daily.dailymissionlist, &ServerDefMission::id, request.id);
    if (mission == nullptr || mission->isreward != 0) throw Refusal{"network_err_mission"};
    std::vector<int32_t> others;
    for (const int32_t id : FindPossible(call))
        if (!Find(daily.dailymissionlist, &ServerDefMission::id, id)) others.push_back(id);
    if (others.empty() || daily.dailymissionresetcount >= GameDB::MaxResetMission)
        throw Refusal{"network_err_limit"};
    *mission = {.id = others[static_cast<size_t>(call.rules.Roll(static_cast<int32_t>(others.size())))]};
    Holdings(call).missions().CountWhatIsDone();
    reply = {.id = request.id,
             .dailymissionresetcount = ++daily.dailymissionresetcount,
             .timedailymissionreset = daily.timedailymissionreset,
             .dailymission = AsNew(*mission)};
    Holdings(call).missions().Count(GDE_MissionType::DailyMissionChange);
}

// ---- Claims ----

// Marks the mission as claimed. Refuses one that is not done.
template <class Record, class Row>
Record& Close(const ServerList<Record>& missions, const DataRef<Row>& row) {
    Record* const mission = row ? Find(missions, &Record::id, row->ID) : nullptr;
    bool isDone = mission != nullptr && mission->count >= row->MissionCount;
    if constexpr (requires { row->ForceComplete; }) isDone |= mission != nullptr && row->ForceComplete;
    if (!isDone || mission->isreward != 0) throw Refusal{"network_err_mission"};
    mission->isreward = 1;
    return *mission;
}

// Gives its experience and its reward. What an achievement or a step of the guide opens comes first, as in the game:
// the reward may count there.
template <class Row, class Reply> void PayFor(Call& call, const DataRef<Row>& row, Reply& reply) {
    if constexpr (requires { reply.id; }) reply.id = row->ID;
    Holdings holdings(call);
    if (!reply.rewardlist) reply.rewardlist = MakeShared<std::vector<Shared<ServerDefReward>>>();
    const auto give = [&](GDE_RewardType type, int32_t count, int32_t id = 0, int32_t level = 1) {
        if (count > 0) AddReward(reply.rewardlist, holdings.Give(type, id, count, level));
    };
    if constexpr (requires { row->Exp; }) give(GDE_RewardType::TeamExp, row->Exp);
    if constexpr (requires { row->TeamExp; }) give(GDE_RewardType::TeamExp, row->TeamExp);
    give(row->ClearRewardType, row->ClearRewardCount, row->ClearRewardID, std::max(row->ClearRewardLevel, 1));
}

template <class Record, class Row, class Reply>
Record& Claim(Call& call, const ServerList<Record>& missions, const DataRef<Row>& row, Reply& reply) {
    Record& mission = Close(missions, row);
    PayFor(call, row, reply);
    return mission;
}

template <class Record, class Table> Shared<Record> GoOn(Call& call, Record& mission, const Table& table) {
    if (!TakeNextStep(mission, table)) return nullptr;
    Holdings(call).missions().CountWhatIsDone();
    return AsNew(mission);
}

template <class Record> void AddIfAny(ServerList<Record>& list, const Shared<Record>& record) {
    if (record) Add(list) = *record;
}

Shared<ServerDefUnlockContent> Unlock(Call& call, int32_t id) {
    SC_AccountLogin& state = call.player().state;
    if (id == 0 || Find(state.unlockcontentlist, &ServerDefUnlockContent::id, id)) return nullptr;
    Add(state.unlockcontentlist).id = id;
    Holdings(call).missions().BeginChains();
    return state.unlockcontentlist->back();
}

template <class Reply> void ClaimDaily(Call& call, int32_t id, Reply& reply) {
    const DataRef<GDS_Mission> row = call.rules.tables.FindMission(id);
    Claim(call, call.player().daily.dailymissionlist, row, reply);
    Holdings(call).Give(GDE_RewardType::FreeGem, 0, row->ClearRewardFreeGem);
    Holdings(call).Give(GDE_RewardType::MissionToken, 0, row->ClearRewardMissionToken);
    reply.freegem += row->ClearRewardFreeGem;
    reply.missiontoken += row->ClearRewardMissionToken;
}

template <class Reply> ServerDefMission& ClaimWeekly(Call& call, int32_t id, Reply& reply) {
    return Claim(call, call.player().state.weeklymissionlist, call.rules.tables.FindWeeklyMission(id), reply);
}

// Answers the next step.
Shared<ServerDefAchieve> CloseAchieve(Call& call, int32_t id) {
    const GameDB& tables = call.rules.tables;
    return GoOn(call, Close(call.player().state.achievelist, tables.FindAchieveToID(id)),
                tables.DB_AchieveMgr);
}

Shared<ServerDefUnlockContent> UnlockByAchieve(Call& call, int32_t id) {
    return Unlock(call, call.rules.tables.FindAchieveToID(id)->ContentsUnlockID);
}

void MissionDailyReward(Call& call, const CS_MissionDailyReward& request, SC_MissionDailyReward& reply) {
    ClaimDaily(call, request.id, reply);
}

void MissionDailyRewardAll(Call& call, const CS_MissionDailyRewardAll& request,
                           SC_MissionDailyRewardAll& reply) {
    reply.idlist = request.idlist;
    for (const int32_t id : Entries(request.idlist)) ClaimDaily(call, id, reply);
}

void MissionWeeklyReward(Call& call, const CS_MissionWeeklyReward& request, SC_MissionWeeklyReward& reply) {
    reply.newmission =
        GoOn(call, ClaimWeekly(call, request.id, reply), call.rules.tables.DB_WeeklyMissionMgr);
}

void MissionWeeklyRewardAll(Call& call, const CS_MissionWeeklyRewardAll& request,
                            SC_MissionWeeklyRewardAll& reply) {
    reply.idlist = request.idlist;
    std::vector<ServerDefMission*> claimed;  // go on when all have paid, as in the game
    for (const int32_t id : Entries(request.idlist)) claimed.push_back(&ClaimWeekly(call, id, reply));
    for (ServerDefMission* const mission : claimed)
        AddIfAny(reply.newmissionlist, GoOn(call, *mission, call.rules.tables.DB_WeeklyMissionMgr));
}

void AchieveReward(Call& call, const CS_AchieveReward& request, SC_AchieveReward& reply) {
    reply.newachieve = CloseAchieve(call, request.id);
    reply.newunlockcontent = UnlockByAchieve(call, request.id);
    PayFor(call, call.rules.tables.FindAchieveToID(request.id), reply);
}

void AchieveRewardAll(Call& call, const CS_AchieveRewardAll& request, SC_AchieveRewardAll& reply) {
    reply.idlist = request.idlist;
    for (const int32_t id : Entries(request.idlist)) {
        AddIfAny(reply.newachieve, CloseAchieve(call, id));
        AddIfAny(reply.newunlockcontent, UnlockByAchieve(call, id));
    }
    for (const int32_t id : Entries(request.idlist))
        PayFor(call, call.rules.tables.FindAchieveToID(id), reply);
}

void MissionPersonalReward(Call& call, const CS_MissionPersonalReward& request,
                           SC_MissionPersonalReward& reply) {
    const GameDB& tables = call.rules.tables;
    ServerDefMission& mission =
        Claim(call, call.player().state.personalmissionlist, tables.FindPersonalMission(request.id), reply);
    Holdings(call).missions().Count(GDE_MissionType::Map_PersonalStory);
    reply.newmission = GoOn(call, mission, tables.DB_PersonalMissionMgr);
}

// The rows follow the guide's order.
DataRef<GDS_GuideMission> FirstStep(const GameDB& tables) {
    return (*tables.DB_GuideMissionMgr.DataList.begin()).second;
}

// An account may be older than the guide's order. What the steps before this one open, opens now at the latest.
std::set<int32_t> OpenWhatWasPassed(Call& call, int32_t claimed) {
    const GameDB& tables = call.rules.tables;
    std::set<int32_t> passed{claimed};
    DataRef<GDS_GuideMission> step = FirstStep(tables);
    for (; step && passed.insert(step->ID).second; step = tables.FindGuideMissionToID(step->NextMission))
        Unlock(call, step->UnlockContentsID);
    return passed;
}

// The first step behind that one which the player does not know yet; null at the end of the guide.
Shared<ServerDefGuideMission> BeginNextStep(Call& call, const GDS_GuideMission& done) {
    const GameDB& tables = call.rules.tables;
    ServerList<ServerDefGuideMission>& missions = call.player().state.guidemissionlist;
    DataRef<GDS_GuideMission> next = tables.FindGuideMissionToID(done.NextMission);
    while (next && Find(missions, &ServerDefGuideMission::id, next->ID))
        next = tables.FindGuideMissionToID(next->NextMission);
    if (!next) return nullptr;
    Add(missions).id = next->ID;
    Holdings(call).missions().CountWhatIsDone();
    return missions->back();
}

void GuideMissionReward(Call& call, const CS_GuideMissionReward& request, SC_GuideMissionReward& reply) {
    const DataRef<GDS_GuideMission> row = call.rules.tables.FindGuideMissionToID(request.id);
    Close(call.player().state.guidemissionlist, row);
    const std::set<int32_t> passed = OpenWhatWasPassed(call, row->ID);
    reply.newunlockcontent = Unlock(call, row->UnlockContentsID);
    PayFor(call, row, reply);
    const auto daily = call.rules.tables.FindContentsUnlock(GDE_ContentsType::DailyMission);
    if (daily && row->UnlockContentsID == daily->ID) TellDailyMissions(call, reply);
    reply.unlock_talent_list = OpenStyles(call, passed);
    reply.newguidemission = BeginNextStep(call, *row);
}

const CommandTable missionCommands{
    Command::For<&MissionDailyRequest>(),    Command::For<&MissionDailyChange>(),
    Command::For<&MissionDailyReward>(),     Command::For<&MissionWeeklyReward>(),
    Command::For<&AchieveReward>(),          Command::For<&MissionDailyRewardAll>(),
    Command::For<&MissionWeeklyRewardAll>(), Command::For<&AchieveRewardAll>(),
    Command::For<&MissionPersonalReward>(),  Command::For<&GuideMissionReward>(),
};

}  // namespace

void ResumeGuide(Call& call) {
    const GameDB& tables = call.rules.tables;
    for (const auto& [id, row] : tables.DB_ContentsUnlockMgr.DataList)  // what no step opens is open
        if (!tables.FindGuideMissionByUnLockContentID(id)) Unlock(call, id);
    auto& missions = call.player().state.guidemissionlist;
    if (Entries(missions).empty()) return;
    std::erase_if(*missions, [&](const auto& step) { return !tables.FindGuideMissionToID(step->id); });
    if (missions->empty()) Add(missions).id = FirstStep(tables)->ID;
    if (missions->back()->isreward != 0)
        BeginNextStep(call, *tables.FindGuideMissionToID(missions->back()->id));
    const DataRef<GDS_GuideMission> latest = tables.FindGuideMissionToID(missions->back()->id);
    const bool isClaimed = missions->back()->isreward != 0;  // he has finished the guide
    std::set<int32_t> neverClaimed = OpenWhatWasPassed(call, isClaimed ? latest->NextMission : latest->ID);
    std::erase_if(neverClaimed,
                  [&](int32_t id) { return Find(missions, &ServerDefGuideMission::id, id) != nullptr; });
    OpenStyles(call, neverClaimed);
}
