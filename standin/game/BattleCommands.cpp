#include "Drop.h"
#include "Holdings.h"
#include "Recovery.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RewardTables.h"
#include "net/HeroState.h"
#include "net/packets/BattlePackets.h"
#include "net/packets/HeroPackets.h"
#include "roster/items/EquipItem.h"
#include "rules/DungeonDays.h"

// A battle is known from its start until its map is finished; a login in between offers it again. The tower takes
// its ticket at the start, all others are paid for at the end, however that comes. So resuming costs nothing.
namespace {

constexpr int32_t battleRunning = 1;

bool IsDaily(GDE_MapType type) {
    return type == GDE_MapType::DailyEquipExp || type == GDE_MapType::DailyTalentPoint ||
           type == GDE_MapType::DailyGold;
}
bool IsScenario(GDE_MapType type) {
    return type == GDE_MapType::Adventure || type == GDE_MapType::AdventureHard ||
           type == GDE_MapType::KingsTreasure;
}

template <class Request> bool IsRunning(const Player& player, const Request& request) {
    const Shared<ServerDefCurrentBattle>& battle = player.state.currentbattle;
    return battle && battle->mapType == ToInt(request.mapType) && battle->mapID == request.mapID &&
           battle->sectorID == request.sectorID;
}

// ---- Start ----

std::vector<int32_t> EnterMap(Call& call, const CS_MapPlayStart& request) {
    const GameDB& tables = call.rules.tables;
    const SC_AccountLogin& state = call.player().state;
    const DataRef<GDS_BattleMap> map = tables.FindBattleMap(request.mapID);
    const auto sectors = tables.GetSectors(request.mapID);
    if (!map || map->MapType != request.mapType || !(IsScenario(map->MapType) || IsDaily(map->MapType)) ||
        !sectors || sectors->empty() || sectors->front() != request.sectorID)
        throw Refusal{"network_err_map"};
    const DataRef<GDS_BattleMap> before = tables.FindBattleMap(map->ID - 1);
    if (before && before->MapType == map->MapType && !Holdings(call).FindClearedMap(map->MapType, before->ID))
        throw Refusal{"network_err_locked"};
    if (IsScenario(map->MapType) && static_cast<float>(state.fatigue) >= GameDB::FatigueBattleLimit)
        throw Refusal{"network_err_fatigue"};
    if (map->MapType == GDE_MapType::AdventureHard && state.corruption >= GameDB::CorruiptionMax)
        throw Refusal{"network_err_corruption"};
    const DayOfWeek today = DateTime::FromUnixSeconds(call.rules.Now()).GetDayOfWeek();
    if (IsDaily(map->MapType) && !DungeonDays::IsOpen(tables, map->MapType, today))
        throw Refusal{"network_err_locked"};
    if (IsDaily(map->MapType) && state.dailydungeonticket < map->ReqTicket)
        throw Refusal{"network_err_ticket"};
    return *sectors;
}

std::vector<int32_t> EnterTower(Call& call, const CS_MapPlayStart& request) {
    const GameDB& tables = call.rules.tables;
    const DataRef<GDS_BattleTower> floor = tables.FindBattleTower(request.mapID);
    const DataRef<GDS_BattleMapGroup> group =
        floor ? tables.FindTowerBattleMapID(floor->BattleMapGroupID) : nullptr;
    const auto sectors = group ? tables.GetSectors(group->MapID) : nullptr;
    if (!sectors || std::ssize(*sectors) < floor->SectorCount || floor->SectorCount < 1)
        throw Refusal{"network_err_map"};
    const Holdings holdings(call);
    if (call.player().state.level < floor->ReqTeamLevel ||
        (tables.FindBattleTower(floor->ID - 1) &&
         !holdings.FindClearedMap(GDE_MapType::Tower, floor->ID - 1)))
        throw Refusal{"network_err_locked"};
    ServerDefItemMaterial* const tickets = holdings.FindMaterial(GDE_ItemMaterialType::TicketTower);
    if (tickets == nullptr || tickets->count < 1) throw Refusal{"network_err_ticket"};
    --tickets->count;
    return {sectors->begin(), sectors->begin() + floor->SectorCount};
}

void BeginBattle(Call& call, const CS_MapPlayStart& request) {
    Player& player = call.player();
    if (!Find(player.state.teamlist, &ServerDefTeam::slot, request.teamslot))
        throw Refusal{"network_err_team"};
    const std::vector<int32_t> sectors =
        request.mapType == GDE_MapType::Tower ? EnterTower(call, request) : EnterMap(call, request);
    player.battle = {};
    player.state.currentbattle = MakeShared<ServerDefCurrentBattle>(
        ServerDefCurrentBattle{.mapType = ToInt(request.mapType),
                               .mapID = request.mapID,
                               .sectorID = sectors.front(),
                               .teamslot = request.teamslot,
                               .sectorList = MakeShared<std::vector<int32_t>>(sectors),
                               .battleStatus = battleRunning});
    PutHeroStates(HeroStatesOf(request), *player.state.currentbattle);
}

// One for each spawn point.
std::vector<int32_t> DrawTowerSpawners(GameRules& rules, int32_t sectorID) {
    std::map<int32_t, std::vector<int32_t>> byPoint;
    const auto rows = rules.tables.GetMapSpawnerRandom(rules.tables.FindBattleSector(sectorID)->ParentID);
    for (const DataRef<GDS_SpawnerRandom>& row : *rows) byPoint[row->SpawnerGroupID].push_back(row->ID);
    std::vector<int32_t> drawn;
    for (const auto& [point, ids] : byPoint) drawn.push_back(Draw(rules, ids, [](int32_t) { return 1; }));
    return drawn;
}

void MapPlayStart(Call& call, const CS_MapPlayStart& request, SC_MapPlayStart& reply) {
    Player& player = call.player();
    const Holdings holdings(call);
    Recover(player, call.rules);
    if (!IsRunning(player, request)) BeginBattle(call, request);

    const ServerDefCurrentBattle& battle = *player.state.currentbattle;
    const ServerDefMap* const cleared = holdings.FindClearedMap(request.mapType, request.mapID);
    reply = {.mapType = request.mapType,
             .mapID = battle.mapID,
             .sectorID = battle.sectorID,
             .clearCount = cleared ? cleared->clearCount : 0,
             .battleStatus = battle.battleStatus,
             .teamslot = battle.teamslot,
             .hero1_IDX = battle.heroidx1,
             .hero1_HP = battle.HP1,
             .hero1_MP = battle.MP1,
             .hero2_IDX = battle.heroidx2,
             .hero2_HP = battle.HP2,
             .hero2_MP = battle.MP2,
             .hero3_IDX = battle.heroidx3,
             .hero3_HP = battle.HP3,
             .hero3_MP = battle.MP3,
             .hero1cool = battle.hero1cool,
             .hero2cool = battle.hero2cool,
             .hero3cool = battle.hero3cool,
             .npc_HP = battle.npc_HP,
             .npc_MP = battle.npc_MP,
             .sectorList = battle.sectorList,
             .sectorIndex = battle.sectorIndex,
             .continuecount = player.battle.continues,
             .killlist = player.battle.kills,
             .trophylist = player.battle.trophies};
    if (request.mapType != GDE_MapType::Tower) return;
    // Kept, so that a resumed sector has the monsters that it had.
    if (player.battle.spawners.empty())
        player.battle.spawners = DrawTowerSpawners(call.rules, battle.sectorID);
    reply.spawnerIDList = MakeShared<std::vector<int32_t>>(player.battle.spawners);
    if (const ServerDefItemMaterial* const tickets =
            holdings.FindMaterial(GDE_ItemMaterialType::TicketTower)) {
        reply.ticket_idx = tickets->itemidx;
        reply.ticket_count = tickets->count;
    }
}

// ---- Continue ----

void MapPlayContinue(Call& call, const CS_MapPlayContinue& request, SC_MapPlayContinue& reply) {
    Player& player = call.player();
    if (!IsRunning(player, request) ||
        (request.mapType != GDE_MapType::Adventure && request.mapType != GDE_MapType::AdventureHard))
        throw Refusal{"network_err_battle"};
    Holdings(call).Buy(request.mapType == GDE_MapType::Adventure
                           ? GDE_ContentsCostType::ContinueAdventure
                           : GDE_ContentsCostType::ContinueAdventureHard,
                       std::min(player.battle.continues + 1, GameDB::MaxBattleContinueCost), reply);
    reply.mapType = request.mapType;
    reply.mapID = request.mapID;
    reply.sectorID = request.sectorID;
    reply.continuecount = ++player.battle.continues;
    PutHeroStates(HeroStatesOf(request), reply);
}

// ---- Finish ----

// The end of one sector, and perhaps of its map.
class Finish {
public:
    Finish(Call& call, const CS_MapPlayFinish& request, SC_MapPlayFinish& reply)
        : call(call), holdings(call), tables(call.rules.tables), state(call.player().state), request(request),
          reply(reply), battle(*state.currentbattle), type(GDE_MapType{battle.mapType}) {}

    void Run() {
        const bool isWin = request.playResult == QWPlayResult::Win;
        reply.sectorIndex = battle.sectorIndex;
        if (isWin && battle.sectorIndex + 1 < std::ssize(*battle.sectorList)) return GoOn();
        reply.isfinishmap = 1;
        Charge();
        // Sectors that were won are paid even when the map is lost.
        for (int32_t index = 0; index < battle.sectorIndex + isWin; ++index) AddEarnings(index);
        if (isWin) Win();
        holdings.GiveExp(reply.reward_accountexp);
        holdings.Give(GDE_RewardType::Gold, 0, reply.reward_gold);
        holdings.missions().CountTry(type);
        TrainEquipment(reply.reward_itemexp);
        state.currentbattle = nullptr;
    }

private:
    // The earnings are only shown now.
    void GoOn() {
        AddEarnings(battle.sectorIndex);
        TrainEquipment(0);
        ServerDefCurrentBattle& next = *state.currentbattle;
        ++next.sectorIndex;
        next.sectorID = next.sectorList->at(static_cast<size_t>(next.sectorIndex));
        next.playTime = request.playTime;
        next.npc_HP = request.npc_HP;
        next.npc_MP = request.npc_MP;
        PutHeroStates(HeroStatesOf(request), next);
        Player::Battle& kept = call.player().battle;
        kept = {.continues = kept.continues, .kills = request.killlist, .trophies = request.trophylist};
    }

    void Charge() {
        const int32_t loss = tables.FindAccountExpScript(state.level)->FatigueLoss;
        if (IsScenario(type))
            state.fatigue = std::min(state.fatigue + loss, static_cast<int32_t>(GameDB::FatigueBattleLimit));
        if (type == GDE_MapType::AdventureHard)
            state.corruption = std::min(state.corruption + loss, GameDB::CorruiptionMax);
        if (IsDaily(type))
            state.dailydungeonticket =
                std::max(state.dailydungeonticket - tables.FindBattleMap(battle.mapID)->ReqTicket, 0);
    }

    // Gold with what the stars add that were won before.
    int32_t WithBonus(int32_t gold) const {
        const ServerDefMap* const cleared = holdings.FindClearedMap(type, battle.mapID);
        const int32_t grade = cleared ? cleared->clearLevel : 0;
        const int32_t bonus = grade == 3   ? GameDB::MapGoldBonus3Star
                              : grade == 2 ? GameDB::MapGoldBonus2Star
                                           : 0;
        return gold * (100 + bonus) / 100;
    }

    void AddEarnings(int32_t sectorIndex) {
        const auto add = [&](const auto& row) {
            reply.reward_accountexp += state.level < tables.FindLastAccountExpScript()->Level ? row.Exp : 0;
            reply.reward_itemexp += row.ItemExp;
            reply.reward_gold += WithBonus(row.Gold);
        };
        if (type == GDE_MapType::Tower)
            add(*tables.FindBattleTower(battle.mapID));
        else
            add(*tables.FindBattleSector(battle.sectorList->at(static_cast<size_t>(sectorIndex))));
    }

    void Win() {
        if (type == GDE_MapType::Tower) {
            WinFloor(*tables.FindBattleTower(battle.mapID));
        } else {
            const GDS_BattleMap& map = *tables.FindBattleMap(battle.mapID);
            const bool isEquipment = map.FirstRewardType == GDE_RewardType::ItemEquip;
            if (!holdings.FindClearedMap(type, map.ID))
                reply.firstreward = holdings.Give(map.FirstRewardType, map.FirstRewardID,
                                                  isEquipment ? 1 : map.FirstRewardCount,
                                                  isEquipment ? map.FirstRewardCount : 1);
            DropFromLists(map);
        }
        Record();
        holdings.missions().CountWin(request);
    }

    void WinFloor(const GDS_BattleTower& floor) {
        DropFromLists(floor);
        if (floor.UpgradeRuneCount == 0) return;
        state.runeupgrade->count +=
            floor.UpgradeRuneCount + (request.clearLevel >= 3 ? floor.UpgradeRuneBonusS : 0);
        state.runeupgrade->maplevel = floor.MapLevel;
        reply.runeupgrade = state.runeupgrade;
    }

    // A list without a count gives one.
    template <class Row> void DropFromLists(const Row& row) {
        const std::pair<int32_t, int32_t> lists[] = {{row.RewardListS, row.RewardCountS},
                                                     {row.RewardListA, row.RewardCountA},
                                                     {row.RewardListB, row.RewardCountB},
                                                     {row.RewardListEtc, row.RewardCountEtc}};
        reply.rewardlist = MakeShared<std::vector<Shared<ServerDefReward>>>();
        for (const auto& [list, count] : lists)
            for (int32_t i = 0; i < std::max(count, 1); ++i)
                if (const std::optional<Drop> drop = DrawDrop(call.rules, list, row.RewardLevel)) Take(*drop);
    }

    void Take(const Drop& drop) {
        if (drop.type == GDE_RewardType::EquipExp) reply.reward_itemexp += drop.count;
        const int32_t count = drop.type == GDE_RewardType::Gold ? WithBonus(drop.count) : drop.count;
        if (const Shared<ServerDefReward> reward = holdings.Give(drop.type, drop.id, count, drop.level))
            reply.rewardlist->push_back(reward);
    }

    void Record() {
        ServerDefMap* cleared = holdings.FindClearedMap(type, battle.mapID);
        if (cleared == nullptr) {
            cleared = &Add(state.maplist);
            *cleared = {.mapType = battle.mapType, .mapID = battle.mapID, .clearTime = request.playTime};
        }
        reply.clearLevel = std::clamp(request.clearLevel, 1, 3);
        cleared->clearTime = std::min(cleared->clearTime, request.playTime);
        cleared->clearLevel = std::max(cleared->clearLevel, reply.clearLevel);
        ++cleared->clearCount;
    }

    // All that the team wears.
    void TrainEquipment(int32_t exp) {
        const ServerDefTeam& team = *Find(state.teamlist, &ServerDefTeam::slot, battle.teamslot);
        const std::pair<int32_t, int32_t> members[] = {{team.heroidx1, team.heroslot1},
                                                       {team.heroidx2, team.heroslot2},
                                                       {team.heroidx3, team.heroslot3}};
        reply.heroitemdata = MakeShared<std::vector<Shared<ServerDefBattleResultItem>>>();
        for (const Shared<ServerDefHeroPreset>& preset : Entries(state.presetlist)) {
            if (std::ranges::count(members, std::pair(preset->heroidx, preset->slot)) == 0) continue;
            for (const uint64_t serial : {preset->weapon, preset->chest, preset->helmet, preset->back,
                                          preset->neck, preset->ring1, preset->ring2})
                if (ServerDefItem* const item = Find(state.itemlist, &ServerDefItem::itemidx, serial))
                    Train(*item, exp);
        }
    }

    void Train(ServerDefItem& item, int32_t exp) {
        const int32_t gain = std::clamp(holdings.AsShown(item).ItemMaxExp() - item.exp, 0, exp);
        Add(reply.heroitemdata) = {.itemidx = item.itemidx, .exp = item.exp += gain, .addexp = gain};
        holdings.missions().Count(GDE_MissionType::GainEquipExp, gain);
    }

    Call& call;
    Holdings holdings;
    const GameDB& tables;
    SC_AccountLogin& state;
    const CS_MapPlayFinish& request;
    SC_MapPlayFinish& reply;
    const ServerDefCurrentBattle battle;  // as it was before
    const GDE_MapType type;
};

void MapPlayFinish(Call& call, const CS_MapPlayFinish& request, SC_MapPlayFinish& reply) {
    const SC_AccountLogin& state = call.player().state;
    // A client that does not know the map left unfinished must still be able to give it up.
    if (request.playResult != QWPlayResult::Cancel && !IsRunning(call.player(), request))
        throw Refusal{"network_err_battle"};
    Recover(call.player(), call.rules);
    reply = {.mapType = request.mapType,
             .mapID = request.mapID,
             .sectorID = request.sectorID,
             .playResult = request.playResult};
    if (request.playResult == QWPlayResult::Wipeout) return;
    if (state.currentbattle) Finish(call, request, reply).Run();
    reply.fatigue = state.fatigue;
    reply.lastrefreshtime = state.fatiguelasttime;
    reply.corruption = state.corruption;
    reply.dailydungeonticket = state.dailydungeonticket;
    reply.dailydungeontime = state.dailydungeontime;
    reply.account_level = state.level;
}

// ---- Around battles ----

void TeamLeaderUpdate(Call& call, const CS_TeamLeaderUpdate& request, SC_TeamLeaderUpdate& reply) {
    SC_AccountLogin& state = call.player().state;
    ServerDefTeam* const team = Find(state.teamlist, &ServerDefTeam::slot, request.presetslot);
    if (team == nullptr || request.leaderslot < 1 || request.leaderslot > 3)
        throw Refusal{"network_err_team"};
    reply.presetslot = state.presetcurslot = request.presetslot;
    reply.leaderslot = team->leaderslot = request.leaderslot;
}

const CommandTable battleCommands{
    Command::For<&MapPlayStart>(),
    Command::For<&MapPlayContinue>(),
    Command::For<&MapPlayFinish>(),
    Command::For<&TeamLeaderUpdate>(),
};

}  // namespace
