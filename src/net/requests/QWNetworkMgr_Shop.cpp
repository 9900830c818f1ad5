/*
 * Sends shop purchases and tutorial progress to the server and applies the answers to the player's
 * state. Send ties each packet to its handler. The two purchase handlers take the raw answer,
 * because PaidReply needs its own texts for a player who cannot pay, while the tutorial handler
 * gets a reply that Receive has already accepted. A bought product passes through TakeProduct,
 * which settles mail, gems, limits and rewards before the message appears, and the billing is told
 * last.
 */
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/packets/ShopPackets.h"
#include "net/requests/PaidTotal.h"
#include "net/requests/RewardSteps.h"
#include "net/requests/Send.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/ShopMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

// Timed limits only record the new count and reset date. A pure account limit also swaps the item
// once it is used up: with AccountLimit 3, counts 1 and 2 are just recorded, and count 3 replaces
// the row by its NextID. A row that has both kinds of limit is never swapped.
void TakeLimits(const GDS_Shop& row, const SC_BuyProduct& reply) {
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    const bool isTimed = row.MonthlyLimit > 0 || row.WeeklyLimit > 0 || row.DailyLimit > 0;
    if (!isTimed && row.AccountLimit <= 0) return;
    shop->AddLimitItemInfo(row.ID, reply.buycount, reply.resetdate);
    if (isTimed || reply.buycount < row.AccountLimit) return;
    shop->RemoveShopItem(row.ID);
    shop->AddShopItem(row.NextID);
}

void TakeProduct(const GDS_Shop& row, const SC_BuyProduct& reply) {
    if (reply.isMail == 1) NoticeMgr::Instance()->AddNotice(NoticeType::HaveMail, 0, 0);
    if (reply.pricetype == ToInt(GDE_PriceType::Gem)) TakePaidTotal(reply.pricetype, reply.value);
    TakeLimits(row, reply);
    // The returned set is dropped on purpose: the rewards are given, but the message box below
    // takes the place of the reward window.
    TakeRewards(reply.result_list);
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    const std::string name = texts->GetColorLocalizeStr(row.InName, EnumText(GDE_ItemGradeType::Set));
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("ui_shop_purchase_complete_title"),
                                                   Localized("ui_shop_purchase_complete_desc", {name}),
                                                   MessageButtonType::OK, true, {}, {.ok = "ui_btn_confirm"});
}

}  // namespace

void QWNetworkMgr::SendBuyShopGambleItem(int32_t id) {
    Send<&QWNetworkMgr::OnRecvBuyShopGambleItem>(CS_BuyShopGambleItem{.id = id});
}

void QWNetworkMgr::SendBuyProduct(const std::string& productid, const std::string& paymentid,
                                  const std::string& requestid, const std::string& signedrequest,
                                  int32_t isretry) {
    Send<&QWNetworkMgr::OnRecvBuyProduct>(CS_BuyProduct{.productid = productid,
                                                        .paymentid = paymentid,
                                                        .requestid = requestid,
                                                        .signedrequest = signedrequest,
                                                        .isretry = static_cast<uint8_t>(isretry)});
    // Send returns at once in client mode, so the handler is called here by hand, with Success to
    // get it past its first test.
    if (IsClientMode()) OnRecvBuyProduct(ToInt(QWNetResult::Success), {}, {}, {});
}

// The vector is spelled out because a bare {id} would choose this same overload again and recurse
// without end.
void QWNetworkMgr::SendTutorialUpdate(int32_t id) { SendTutorialUpdate(std::vector<int32_t>{id}); }

void QWNetworkMgr::SendTutorialUpdate(const std::vector<int32_t>& idlist) {
    Send<&QWNetworkMgr::OnRecvTutorialUpdate>(
        CS_TutorialUpdate{.idlist = MakeShared<std::vector<int32_t>>(idlist)});
}

void QWNetworkMgr::OnRecvBuyShopGambleItem(int32_t errorCode, std::string, std::string, std::string result) {
    const auto reply =
        PaidReply<SC_BuyShopGambleItem>(errorCode, result, "ui_btn_purchase", "ui_msg_lack_missiontoken");
    // A rejected purchase and an id that the tables do not know both end here, before any state
    // changes.
    if (!reply || !GameDB::Instance()->FindShopGambleItem(reply->id)) return;
    if (reply->isMail == 1) {  // the inventory is full
        NoticeMgr::Instance()->AddNotice(NoticeType::HaveMail, 0, 0);
        MailDataMgr::Instance()->SendNewMail(true);
    }
    if (reply->pricetype == ToInt(GDE_PriceType::MissionToken))
        CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::MissionToken, reply->value);
    // TakeRewards runs first, since it builds the set that the window shows.
    if (reply->rewardlist) ShowRewards(TakeRewards(reply->rewardlist, RewardPopupType::ShopGamble));
    MissionMgr::Instance()->OnShopGamebleBuy(!reply->rewardlist);
}

// The billing hears of the end of the order that the request named. With shop id 0 it keeps the order.
void QWNetworkMgr::OnRecvBuyProduct(int32_t errorCode, std::string, std::string param, std::string result) {
    // When the request itself failed, the billing is not told anything, so the order is not
    // finished here.
    if (errorCode != ToInt(QWNetResult::Success)) return;
    const auto reply = PaidReply<SC_BuyProduct>(errorCode, result, "ui_btn_purchase", "ui_shop_lack_gem");
    const DataRef<GDS_Shop> row =
        reply ? GameDB::Instance()->FindShopItem(std::atoi(reply->productid.c_str())) : nullptr;
    // A reply marked as a retry gives nothing and shows nothing; it only goes on to finish the
    // order below.
    if (row && reply->isretry != 1) TakeProduct(*row, *reply);
    if (const auto request = JsonToObject<CS_BuyProduct>(param))
        PlatformSDKMgr::Instance()->Call_InappFinish(row ? row->ID : 0, request->signedrequest);
}

void QWNetworkMgr::OnRecvTutorialUpdate(const SC_TutorialUpdate& reply) {
    TutorialMgr::Instance()->UpdateCompleteTutorialByServer(Entries(reply.idlist));
}
