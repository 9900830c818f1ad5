#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "core/managers/GameMgr.h"
#include "core/storage/Battle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/Rewards.h"
#include "net/account/AccountMgr.h"
#include "net/packets/BattlePackets.h"
#include "net/requests/PaidTotal.h"
#include "net/requests/Send.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"

namespace {

template <class Packet> Packet With(const HeroStates& heroes, Packet request) {
    PutHeroStates(heroes, request);
    return request;
}

void TakeTowerStart(const SC_MapPlayStart& reply) {
    const std::vector<int32_t>& sectors = Entries(reply.sectorList);
    const DataRef<GDS_BattleSector> first =
        sectors.empty() ? nullptr : GameDB::Instance()->FindBattleSector(sectors[0]);
    BattleDataMgr::Instance()->SetBattleTowerHandle(reply.mapID, first ? first->ParentID : 0, sectors,
                                                    reply.sectorIndex);
    MaterialItemMgr::Instance()->UpdateItemCount(reply.ticket_idx, reply.ticket_count);
    RuneItemMgr::Instance()->SetIsNew();
}

void TakeStart(const SC_MapPlayStart& reply, BattleHandle& handle) {
    if (reply.mapType == GDE_MapType::Tower)
        TakeTowerStart(reply);
    else if (reply.mapType != GDE_MapType::DailyEquipExp)
        handle.SetMapClearCount(reply.clearCount);
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    const auto cleared = reply.mapType == GDE_MapType::Tower ? maps->GetClearedTower(reply.mapID)
                                                             : maps->FindClearedMapInfo(reply.mapID);
    maps->curClearLevel = cleared ? cleared->clear_level : 0;  // the gold bonus goes by the stars won before
    const bool isFirst = handle.IsFirstSector(reply.sectorID);
    handle.SetHeroStatus(
        !isFirst, {{{reply.hero1_IDX, reply.hero1_HP, reply.hero1_MP, static_cast<float>(reply.hero1cool)},
                    {reply.hero2_IDX, reply.hero2_HP, reply.hero2_MP, static_cast<float>(reply.hero2cool)},
                    {reply.hero3_IDX, reply.hero3_HP, reply.hero3_MP, static_cast<float>(reply.hero3cool)}}});
    handle.InitNPCstatus(reply.npc_HP, reply.npc_MP);
    BattleDataMgr::Instance()->SetKillInfos(reply.killlist, isFirst);
    for (const Shared<ServerDefTrophyAchieve>& trophy : Entries(reply.trophylist))
        BattleDataMgr::Instance()->SetTrophyMission(trophy->id, trophy->param);
    handle.numContinue = reply.continuecount;
    handle.SetTowerSpawners(reply.spawnerIDList);
    handle.DoRecvStartBattle();
}

void TakeCosts(const SC_MapPlayFinish& reply) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const bool isHard = reply.mapType == GDE_MapType::AdventureHard;
    if (isHard || reply.mapType == GDE_MapType::Adventure || reply.mapType == GDE_MapType::KingsTreasure)
        account->SetStamina(reply.lastrefreshtime, reply.fatigue);
    if (isHard) account->SetCorruption(reply.corruption);
    MaterialItemMgr::Instance()->UpdateItemCount(reply.ticket_idx, reply.ticket_count);
    if (Helper_BattleStage::IsDailyBattleMap(reply.mapType))
        account->SetDailyTicket(reply.dailydungeontime, reply.dailydungeonticket);
}

void TakeItemExp(const ServerList<ServerDefBattleResultItem>& items) {
    int32_t gain = 0;
    for (const Shared<ServerDefBattleResultItem>& entry : Entries(items))
        if (const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(entry->itemidx))
            gain += entry->exp - std::exchange(item->_info->exp, entry->exp);
    MissionMgr::Instance()->OnGainItemExp(gain);
}

// Answers the gold among them.
int32_t TakeMapRewards(const SC_MapPlayFinish& reply) {
    BattleData_Reward& shown = *BattleDataMgr::Instance()->reward;
    shown.ClearRewardInfo();
    if (!reply.firstreward && Entries(reply.rewardlist).empty()) return 0;
    const Shared<Rewards> set = Rewards::GetRewards(RewardPopupType::Default, 0);
    if (reply.firstreward) RewardProcessor::Process_reward(*reply.firstreward, set, true, false);
    int32_t gold = 0;
    for (const Shared<ServerDefReward>& reward : Entries(reply.rewardlist)) {
        RewardProcessor::Process_reward(*reward, set, false, false);
        if (reward->type == ToInt(GDE_RewardType::Gold)) gold += reward->value;
    }
    shown.InitRewardInfos(set);
    return gold;
}

void TakeMapFinish(const SC_MapPlayFinish& reply, const Ref<BattleStage>& stage) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    TakeCosts(reply);
    MissionMgr::Instance()->OnTryStartBattle(reply.mapType, reply.mapID);
    if (reply.playResult == QWPlayResult::Win)
        MapDataMgr::Instance()->AddClearMap(reply.mapType, reply.mapID, reply.clearLevel,
                                            stage ? stage->totalPlayTime() : 0);
    if (reply.runeupgrade) {
        account->_runeUpgradeCount = reply.runeupgrade->count;
        account->_runeUpgradeMapLevel = reply.runeupgrade->maplevel;
    }
    TakeItemExp(reply.heroitemdata);
    CurrencyMgr::Instance()->Increase(GDE_PriceType::Gold, reply.reward_gold);
    account->SetAccountExp(account->accountExp() + reply.reward_accountexp);
    // Experience among the rewards is part of the same gain.
    auto before = std::tie(account->beforeAccountLevel, account->beforeAccountExp,
                           account->beforeAccountMinExp, account->beforeAccountMaxExp);
    const std::tuple<int32_t, int32_t, int32_t, int32_t> beforeReply = before;
    const int32_t droppedGold = TakeMapRewards(reply);
    before = beforeReply;

    if (!stage) return;
    if (reply.mapType == GDE_MapType::DailyGold)
        stage->SetSectorResult(0, droppedGold, 0, nullptr);
    else if (reply.mapType == GDE_MapType::DailyTalentPoint)
        stage->sectorResult = {};
    else
        stage->SetSectorResult(reply.reward_accountexp, reply.reward_gold, reply.reward_itemexp,
                               reply.heroitemdata);
}

}  // namespace

void QWNetworkMgr::Send_MapPlayStart(GDE_MapType eMapType, int32_t mapId, int32_t sectorId, int32_t teamIdx,
                                     const HeroStates& heroes, int32_t npchp, int32_t npcmp) {
    Send<&QWNetworkMgr::Recv_MapPalyStart>(With(heroes, CS_MapPlayStart{.mapType = eMapType,
                                                                        .mapID = mapId,
                                                                        .sectorID = sectorId,
                                                                        .teamslot = teamIdx,
                                                                        .npc_HP = npchp,
                                                                        .npc_MP = npcmp}));
}

void QWNetworkMgr::SendMapPlayContinue(GDE_MapType eMapType, int32_t mapId, int32_t sectorId,
                                       const HeroStates& heroes) {
    Send<&QWNetworkMgr::OnRecvMapPlayContinue>(
        With(heroes, CS_MapPlayContinue{.mapType = eMapType, .mapID = mapId, .sectorID = sectorId}));
}

void QWNetworkMgr::Send_MapPlayFinish(GDE_MapType eMapType, int32_t mapId, int32_t sectorId,
                                      QWPlayResult playResult, int32_t playTime, int32_t clearLevel,
                                      const HeroStates& heroes,
                                      const ServerList<ServerDefKillMission>& killlist, int32_t npchp,
                                      int32_t npcmp, int32_t remainedHPRatio,
                                      const ServerList<ServerDefTrophyAchieve>& trophies) {
    Send<&QWNetworkMgr::Recv_MapPlayFinish>(With(heroes, CS_MapPlayFinish{.mapType = eMapType,
                                                                          .mapID = mapId,
                                                                          .sectorID = sectorId,
                                                                          .playResult = playResult,
                                                                          .playTime = playTime,
                                                                          .clearLevel = clearLevel,
                                                                          .hpratio = remainedHPRatio,
                                                                          .npc_HP = npchp,
                                                                          .npc_MP = npcmp,
                                                                          .killlist = killlist,
                                                                          .trophylist = trophies}));
}

// Whatever goes wrong, the start can be asked for again.
void QWNetworkMgr::Recv_MapPalyStart(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    const Shared<SC_MapPlayStart> reply = AcceptedReply<SC_MapPlayStart>(errorCode, result);
    if (reply && handle->IsValidDependencyMapType(reply->mapType)) {
        TakeStart(*reply, *handle);
    } else {
        if (reply)
            Log::DebugError("invalid maptype. receive maptype=" + EnumText(reply->mapType) +
                            ", cur maptype=" + EnumText(handle->curMapType()));
        handle->GiveUpStart();
    }
    handle->OnRecvSectorStart();
}

void QWNetworkMgr::Recv_MapPlayFinish(int32_t errorCode, std::string, std::string, std::string result) {
    const Shared<SC_MapPlayFinish> reply = Answered<SC_MapPlayFinish>(errorCode, result);
    if (!reply) return;
    if (reply->packet_status != 0) return reply->ErrorMsg(Bind<&QWNetworkMgr::TestBattleResultFailUI>(this));

    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const Ref<BattleStage> stage = battle->curBattleStage;
    if (reply->playResult == QWPlayResult::Wipeout) {
        if (stage) stage->OnRecvWipeout();
        return;
    }
    if (reply->playResult == QWPlayResult::Win && stage) {
        if (battle->IsPause()) stage->DispatchEvent_Pause();
        if (reply->heroitemdata)
            stage->SetSectorResult(reply->reward_accountexp, reply->reward_gold, reply->reward_itemexp,
                                   nullptr);
    }
    if (reply->isfinishmap == 1) TakeMapFinish(*reply, stage);
    battle->selectedBattleHandle()->DoFinishBattle(ToFinishType(reply->playResult), reply->isfinishmap == 1);
    switch (battle->selectedMapType()) {
        case GDE_MapType::Adventure: return DataStorage::Battle::SaveLastPlayChapterInfo();
        case GDE_MapType::AdventureHard: return DataStorage::Battle::SaveLastHardPlayChapterInfo();
        case GDE_MapType::KingsTreasure: return DataStorage::Battle::SaveLastPlayKingsTreasureChapterInfo();
        default: return;
    }
}

// Client and server no longer agree about the battle; a new login puts that right.
void QWNetworkMgr::TestBattleResultFailUI(bool) { GameMgr::TryRestart(); }

void QWNetworkMgr::OnRecvMapPlayContinue(int32_t errorCode, std::string, std::string, std::string result) {
    const auto reply =
        PaidReply<SC_MapPlayContinue>(errorCode, result, "ui_btn_purchase", "ui_shop_lack_gem");
    if (!reply) return;
    TakePaidTotal(reply->pricetype, reply->value);
    SelectedBattle().OnRecvContinueBattle(reply->mapType, reply->mapID, reply->sectorID,
                                          reply->continuecount);
}
