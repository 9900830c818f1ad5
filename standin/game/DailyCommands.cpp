#include "Holdings.h"
#include "Purchases.h"
#include "Recovery.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "net/packets/DailyPackets.h"

// What takes time: stamina, tickets, the day, expeditions.
namespace {

const SC_AccountLogin& Recovered(Call& call) {
    Recover(call.player(), call.rules);
    return call.player().state;
}

void FatigueRefresh(Call& call, const CS_FatigueRefresh&, SC_FatigueRefresh& reply) {
    const SC_AccountLogin& state = Recovered(call);
    reply = {.fatigue = state.fatigue, .fatiguelasttime = state.fatiguelasttime};
}

void TicketRefresh(Call& call, const CS_DailyDungeonTicketRefresh&, SC_DailyDungeonTicketRefresh& reply) {
    const SC_AccountLogin& state = Recovered(call);
    reply = {.dailydungeonticket = state.dailydungeonticket,
             .dailydungeontime = state.dailydungeontime,
             .dailydungeonpaycount = state.dailydungeonpaycount};
}

void DailyRefresh(Call& call, const CS_DailyRefresh&, SC_DailyRefresh& reply) {
    const SC_AccountLogin& state = Recovered(call);
    VisitShop(call.player(), call.rules);
    Holdings(call).missions().BeginWeek(call.rules.Today());
    reply = {.corruption = state.corruption,
             .corruptiontime = state.corruptiontime,
             .dailydungeonpaycount = state.dailydungeonpaycount,
             .current_time = call.rules.Now(),
             .explorebonus = state.explorebonus};
    if (Attend(call.player(), call.rules)) reply.attendance = state.attendance;
}

void BuyDailyTicket(Call& call, const CS_BuyDailyTicket&, SC_BuyDailyTicket& reply) {
    SC_AccountLogin& state = call.player().state;
    if (Recovered(call).dailydungeonpaycount >= GameDB::DailyTicketMaxPurchase)
        throw Refusal{"network_err_limit"};
    Holdings(call).Buy(GDE_ContentsCostType::GainDailyTicket, state.dailydungeonpaycount + 1, reply);
    reply.dailydungeonpaycount = ++state.dailydungeonpaycount;
    reply.dailydungeonticket = state.dailydungeonticket += GameDB::DailyTicketPurchaseStack;
}

// ---- Expeditions ----

void ExploreStart(Call& call, const CS_ExploreStart& request, SC_ExploreStart& reply) {
    SC_AccountLogin& state = call.player().state;
    const DataRef<GDS_Explore> row = call.rules.tables.GetExplore(request.id);
    if (!row || state.level < row->ReqLevel || !Holdings(call).IsChapterCleared(row->ChapterID))
        throw Refusal{"network_err_locked"};
    if (Find(state.explorelist, &ServerDefExplore::id, row->ID) ||
        std::ssize(Entries(state.explorelist)) >= state.maxexplore)
        throw Refusal{"network_err_limit"};
    reply = {.id = row->ID,
             .npcid = request.npcid,
             .bonus = Find(Recovered(call).explorebonus, &ServerDefExploreBonus::id, row->ID) != nullptr,
             .cost = row->CostGold,
             .gold = Holdings(call).Pay(GDE_PriceType::Gold, row->CostGold),
             .finishtime = call.rules.Now() + row->Time * 60};
    Add(state.explorelist) = {
        .id = reply.id, .bonus = reply.bonus, .npcid = reply.npcid, .finishtime = reply.finishtime};
    Holdings(call).missions().Count(GDE_MissionType::ExploreBegin);
}

// The chances of expeditions are percentages.
void BringHome(Call& call, const GDS_Explore& row, bool hasBonus, SC_ExploreFinish& reply) {
    Holdings holdings(call);
    reply.bigwin =
        call.rules.Roll(100) < row.BigWinProb + (hasBonus ? GameDB::ExploreBonusMapRatioBigWin : 0);
    const float factor = reply.bigwin ? GameDB::ExploreBigWinRatioRewardCount : 1;
    const std::pair<int32_t, int32_t> finds[] = {{row.RewardID1, row.RewardCount1},
                                                 {row.RewardID2, row.RewardCount2},
                                                 {row.RewardID3, row.RewardCount3}};
    for (const auto& [id, count] : finds)
        if (count > 0)
            Add(reply.rewardlist) = *holdings.Give(GDE_RewardType::Material, id,
                                                   static_cast<int32_t>(static_cast<float>(count) * factor));
    if (call.rules.Roll(100) < row.RewardRareProb)
        reply.rewardrare = holdings.Give(row.RewardRareType, row.RewardRareID, row.RewardRareCount);
    holdings.missions().Count(GDE_MissionType::ExploreComplete);
}

void ExploreFinish(Call& call, const CS_ExploreFinish& request, SC_ExploreFinish& reply) {
    SC_AccountLogin& state = call.player().state;
    const ServerDefExplore* const explore = Find(state.explorelist, &ServerDefExplore::id, request.id);
    if (explore == nullptr || (request.cancel != 1 && call.rules.Now() < explore->finishtime))
        throw Refusal{"network_err_explore"};
    const auto isThis = [&](const auto& record) { return record->id == request.id; };
    reply.id = request.id;
    reply.cancel = request.cancel;
    if (request.cancel != 1) {
        const GDS_Explore& row = *call.rules.tables.GetExplore(request.id);
        BringHome(call, row, explore->bonus == 1, reply);
        // Only the luck of the day on which it started: today's may be for the same expedition.
        const int32_t startDay = (explore->finishtime - row.Time * 60) / GameRules::secondsPerDay;
        reply.bonusmapreset = explore->bonus == 1 && startDay == call.rules.Today();
        if (reply.bonusmapreset == 1) std::erase_if(*state.explorebonus, isThis);
    }
    std::erase_if(*state.explorelist, isThis);
}

void ExploreExtend(Call& call, const CS_ExploreExtend&, SC_ExploreExtend& reply) {
    SC_AccountLogin& state = call.player().state;
    if (state.maxexplore >= GameDB::MaxExploreSlot) throw Refusal{"network_err_limit"};
    Holdings(call).Buy(GDE_ContentsCostType::ExploreSlot, state.maxexplore - GameDB::BaseExploreSlot + 1,
                       reply);
    ++state.maxexplore;
    reply.maxexplore = static_cast<int16_t>(state.maxexplore);
}

const CommandTable dailyCommands{
    Command::For<&FatigueRefresh>(), Command::For<&TicketRefresh>(), Command::For<&DailyRefresh>(),
    Command::For<&BuyDailyTicket>(), Command::For<&ExploreStart>(),  Command::For<&ExploreFinish>(),
    Command::For<&ExploreExtend>(),
};

}  // namespace
