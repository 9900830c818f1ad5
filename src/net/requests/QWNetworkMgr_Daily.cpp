#include "core/managers/GameMgr.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "net/AwaitReply.h"
#include "net/account/AccountMgr.h"
#include "net/packets/DailyPackets.h"
#include "net/requests/LoginParts.h"
#include "net/requests/PaidTotal.h"
#include "net/requests/RewardSteps.h"
#include "net/requests/Send.h"
#include "store/shop/ShopMgr.h"
#include "ui/windows/UIMgr.h"

// Some are asked for again and again: they do not queue up behind another.

bool QWNetworkMgr::SendExploreStart(int32_t id, int32_t) {
    if (RefuseWhileWaiting()) return false;
    Send<&QWNetworkMgr::OnRecvExploreStart>(CS_ExploreStart{.id = id, .npcid = 1});
    return true;
}

bool QWNetworkMgr::SendExploreFinish(int32_t id, int32_t cancel, int32_t mode) {
    if (RefuseWhileWaiting()) return false;
    Send<&QWNetworkMgr::OnRecvExploreFinish>(CS_ExploreFinish{
        .id = id, .mode = static_cast<uint8_t>(mode), .cancel = static_cast<uint8_t>(cancel)});
    return true;
}

bool QWNetworkMgr::SendExploreExtend() {
    if (RefuseWhileWaiting()) return false;
    Send<&QWNetworkMgr::OnRecvExploreExtend>(CS_ExploreExtend{});
    return true;
}

void QWNetworkMgr::SendFatigueRefresh() {
    if (!RefuseWhileWaiting()) Send<&QWNetworkMgr::OnRecvFatigueRefresh>(CS_FatigueRefresh{});
}

void QWNetworkMgr::SendDailyDungeonTicketRefresh() {
    if (!RefuseWhileWaiting())
        Send<&QWNetworkMgr::OnRecvDailyDungeonTicketRefresh>(CS_DailyDungeonTicketRefresh{});
}

void QWNetworkMgr::SendBuyDailyTicket() { Send<&QWNetworkMgr::OnRecvBuyDailyTicket>(CS_BuyDailyTicket{}); }

bool QWNetworkMgr::SendDailyRefresh() {
    if (IsWaitingRecv()) return false;
    Send<&QWNetworkMgr::OnRecvDailyRefresh>(CS_DailyRefresh{});
    return true;
}

void QWNetworkMgr::SendDevRefresh(int32_t category) {
    if (!IsWaitingRecv()) Send<&QWNetworkMgr::OnRecvDevRefresh>(CS_DevRefresh{.category = category});
}

// ---- Expeditions ----

void QWNetworkMgr::OnRecvExploreStart(int32_t errorCode, std::string, std::string, std::string result) {
    const auto reply = PaidReply<SC_ExploreStart>(errorCode, result, "ui_common_notice", "ui_msg_lack_gold");
    if (!reply) return;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->UpdateIExplore(MakeShared<ServerDefExplore>(ServerDefExplore{
        .id = reply->id, .bonus = reply->bonus, .npcid = reply->npcid, .finishtime = reply->finishtime}));
    account->SetCurExploreSlot(account->curExploreSlot() + 1);
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, reply->gold);
    MissionMgr::Instance()->OnExplorerBegin();
}

void QWNetworkMgr::OnRecvExploreFinish(const SC_ExploreFinish& reply) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (reply.cancel != 1) {
        account->selectExplore = reply.id;
        if (const Shared<ServerDefExplore> explore = account->GetExplore(reply.id))
            account->lastComplteExploreNpcId = explore->npcid;
    }
    account->DeleteIExplore(reply.id);
    account->SetCurExploreSlot(account->curExploreSlot() - 1);
    if (reply.cancel == 1) return;
    if (account->GetExploreCount() == 0) account->allRevExplore = false;

    const Shared<Rewards> set = Rewards::GetRewards(RewardPopupType::Explore, 0);
    set->BigSucces = reply.bigwin == 1;
    for (const Shared<ServerDefReward>& reward : Entries(reply.rewardlist))
        RewardProcessor::Process_Explore(*reward, set, false);
    if (reply.rewardrare) RewardProcessor::Process_Explore(*reply.rewardrare, set, true);
    ShowRewards(set);
    MissionMgr::Instance()->OnExplorerComplete();
    if (reply.bonusmapreset == 1) account->DeleteIBonusExplore(reply.id);
}

void QWNetworkMgr::OnRecvExploreExtend(const SC_ExploreExtend& reply) {
    AccountMgr::Instance()->SetMaxExploreSlot(reply.maxexplore);
    TakePaidTotal(reply.pricetype, reply.value);
}

// ---- What time brings ----

void QWNetworkMgr::OnRecvFatigueRefresh(const SC_FatigueRefresh& reply) {
    AccountMgr::Instance()->SetStamina(reply.fatiguelasttime, reply.fatigue);
}

void QWNetworkMgr::OnRecvDailyDungeonTicketRefresh(const SC_DailyDungeonTicketRefresh& reply) {
    AccountMgr::Instance()->SetDailyTicket(reply.dailydungeontime, reply.dailydungeonticket);
}

void QWNetworkMgr::OnRecvBuyDailyTicket(const SC_BuyDailyTicket& reply) {
    AccountMgr::Instance()->SetDailyTicket(reply.dailydungeonticket);
    AccountMgr::Instance()->dailydungeonpaycount = reply.dailydungeonpaycount;
    TakePaidTotal(reply.pricetype, reply.value);
}

void QWNetworkMgr::OnRecvDailyRefresh(const SC_DailyRefresh& reply) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->SetCorruption(reply.corruption);
    account->SetCorruptiontime(reply.corruptiontime);
    account->dailydungeonpaycount = reply.dailydungeonpaycount;
    account->LoadExploreBonusList(reply.explorebonus);
    LoadAttendance(reply.attendance);
    GameMgr::Instance()->OnRecvUpdateDay(DateTime::FromUnixSeconds(reply.current_time));
}

void QWNetworkMgr::OnRecvDevRefresh(const SC_DevRefresh& reply) {
    if (reply.category != ToInt(SCRefreshCategory::ShopLimit)) return;
    LoadLimitTimeInfo(reply.shoplimitlist);
    ShopMgr::Instance()->ShopListup();
    if (UIMgr::Instance()->IsActiveWindow(WindowType::shop))
        ShopMgr::Instance()->OnChangedCategory();
    else
        UIMgr::Instance()->OpenWindow(WindowType::shop);
}
