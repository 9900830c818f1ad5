#include "data/GameDB.h"
#include "data/MissionTables.h"
#include "Command.h"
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

const CommandTable commands{Command::For<&MissionDailyRequest>("mission_daily_request")};

}  // namespace
