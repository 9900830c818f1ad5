#include "Drop.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "Purchases.h"
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Utf.h"
#include "net/NetTypes.h"
#include "net/packets/DailyPackets.h"
#include "net/packets/ShopPackets.h"
#include "rules/ShopRules.h"

using PurchasesDailyGems = Purchases::DailyGems;
DESCRIBE(PurchasesDailyGems, packageID, paidDay, lastDay)
DESCRIBE(Purchases, payments, dailyGems, coupons)

namespace {

// ---- Limits ----

void ForgetOldCounts(Player& player, const GameRules& rules) {
    std::erase_if(*player.state.shoplimitlist, [&](const Shared<LimitItemInfo>& entry) {
        return entry->resetdate != 0 && entry->resetdate <= rules.Now();
    });
}

LimitItemInfo* FindCount(Call& call, int32_t id) {
    return Find(call.player().state.shoplimitlist, &LimitItemInfo::productid, id);
}

int32_t CountOf(Call& call, int32_t id) {
    const LimitItemInfo* const entry = FindCount(call, id);
    return entry ? entry->count : 0;
}

bool IsNextOfChain(Call& call, const GDS_Shop& row) {
    for (const auto& [id, earlier] : call.rules.tables.DB_ShopMgr.DataList)
        if (CountOf(call, id) < earlier->AccountLimit &&
            std::ranges::count(ShopRules::GetFollowers(call.rules.tables, *earlier), row.ID) > 0)
            return false;
    return true;
}

// The limit of a group, if it has any, takes the place of its rows' own.
bool IsWithinLimit(Call& call, const GDS_Shop& row) {
    const int32_t own = ShopRules::GetLimit(row);
    if (own == 0) return true;
    std::optional<int32_t> limit;
    int32_t count = 0;
    for (const auto& [id, member] : call.rules.tables.DB_ShopMgr.DataList) {
        if (row.LimitGroupID <= 0 || member->LimitGroupID != row.LimitGroupID) continue;
        if (!limit) limit = ShopRules::GetGroupLimit(*member);
        count += CountOf(call, id);
    }
    return limit.value_or(0) > 0 ? count < *limit : CountOf(call, row.ID) < own;
}

void Count(Call& call, const GDS_Shop& row, SC_BuyProduct& reply) {
    if (ShopRules::GetLimit(row) == 0) return;
    LimitItemInfo* entry = FindCount(call, row.ID);
    if (entry == nullptr) {
        entry = &Add(call.player().state.shoplimitlist);
        entry->productid = row.ID;
    }
    reply.buycount = ++entry->count;
    reply.resetdate = entry->resetdate =
        ShopRules::GetResetDate(row, DateTime::FromUnixSeconds(call.rules.Now()));
}

// The random shop has the offers of the first normal chapter that is not cleared, or else of the last.
int32_t CurrentChapter(const Holdings& holdings) {
    int32_t chapter = 1;
    while (chapter < GameDB::MaxChapterID && holdings.IsChapterCleared(chapter)) ++chapter;
    return chapter;
}

// ---- Paying ----

bool IsDelivered(GameRules& rules, const std::string& payment) {
    return rules.FindAccount(
        [&](const Player& player) { return std::ranges::count(player.purchases.payments, payment) > 0; });
}

// What was paid for is delivered, whatever the limits and the calendar say by now.
void CheckReceipt(Call& call, const GDS_Shop& row, const CS_BuyProduct& request) {
    if (!call.rules.store.IsPaid({.orderId = request.paymentid,
                                  .productId = ToLower(row.BillingCode),
                                  .token = request.signedrequest}))
        throw Refusal{"network_err_receipt"};
}

int32_t Charge(Call& call, const GDS_Shop& row) {
    if (!ShopRules::IsOnSale(row, DateTime::FromUnixSeconds(call.rules.Now())) || !IsNextOfChain(call, row))
        throw Refusal{"network_err_product"};
    if (!IsWithinLimit(call, row)) throw Refusal{"network_err_limit"};
    return Holdings(call).Pay(row.PriceType, row.Price);
}

// ---- Delivering ----

void AddPeriod(Call& call, const GDS_ShopDailyGemPackage& package) {
    std::vector<Purchases::DailyGems>& running = call.player().purchases.dailyGems;
    const int32_t today = call.rules.Today();
    std::erase_if(running, [](const Purchases::DailyGems& gems) { return gems.paidDay >= gems.lastDay; });
    const auto found = std::ranges::find(running, package.ID, &Purchases::DailyGems::packageID);
    if (found == running.end())
        running.push_back({.packageID = package.ID, .paidDay = today, .lastDay = today + package.Period});
    else
        found->lastDay += package.Period;
}

void Give(Call& call, GDE_RewardType type, int32_t id, int32_t count, SC_BuyProduct& reply) {
    const Shared<ServerDefReward> goods = Holdings(call).GiveNew(type, id, count);
    if (!goods) throw Refusal{"network_err_product"};
    if (goods->value < count && reply.pricetype != ToInt(GDE_PriceType::Cash))
        throw Refusal{"network_err_amount"};
    AddReward(reply.result_list, goods);
}

void Deliver(Call& call, const GDS_Shop& row, SC_BuyProduct& reply) {
    if (row.RewardType == GDE_RewardType::ShopPackage) {
        Mailbox(call).Send(GDE_MailType::Mail_Package, {{row.RewardType, row.RewardID, 1}}, row.ID);
        reply.isMail = 1;
    } else if (row.RewardType == GDE_RewardType::DailyGemPackage) {
        const GDS_ShopDailyGemPackage& package = *call.rules.tables.FindShopDailyGemPackage(row.RewardID);
        AddPeriod(call, package);
        Give(call, GDE_RewardType::PaidGem, 0, package.InstantPaidGem, reply);
    } else {
        Give(call, row.RewardType, row.RewardID, row.RewardCount + row.BonusValue, reply);
    }
}

// ---- Commands ----

// `isretry` in the reply says that nothing was given, whatever the request calls itself.
void BuyProduct(Call& call, const CS_BuyProduct& request, SC_BuyProduct& reply) {
    reply.productid = request.productid;
    const DataRef<GDS_Shop> row = call.rules.tables.FindShopItem(std::atoi(request.productid.c_str()));
    if (!row) throw Refusal{"network_err_product"};
    ForgetOldCounts(call.player(), call.rules);
    reply.pricetype = ToInt(row->PriceType);
    if (row->PriceType == GDE_PriceType::Cash) {
        CheckReceipt(call, *row, request);
        reply.isretry = IsDelivered(call.rules, request.paymentid);
        if (reply.isretry) return;
        call.player().purchases.payments.push_back(request.paymentid);
    } else {
        reply.value = Charge(call, *row);
    }
    Count(call, *row, reply);
    Deliver(call, *row, reply);
}

void BuyGamble(Call& call, const CS_BuyShopGambleItem& request, SC_BuyShopGambleItem& reply) {
    const DataRef<GDS_ShopGamble> row = call.rules.tables.FindShopGambleItem(request.id);
    Holdings holdings(call);
    if (!row || row->ReqChapterID != CurrentChapter(holdings)) throw Refusal{"network_err_product"};
    reply.id = row->ID;
    reply.pricetype = ToInt(row->PriceType);
    reply.value = holdings.Pay(row->PriceType, row->Price);
    const Drop piece = DrawDrop(call.rules, row->RewardList, call.player().state.level).value();
    reply.isMail = holdings.IsInventoryFull();
    if (reply.isMail)
        Mailbox(call).Send(GDE_MailType::Mail_Package, {{piece.type, piece.id, piece.count}});
    else
        AddReward(reply.rewardlist, holdings.Give(piece.type, piece.id, piece.count, piece.level));
    holdings.missions().Count(GDE_MissionType::ShopGambleBuy);
}

void DevRefresh(Call& call, const CS_DevRefresh& request, SC_DevRefresh& reply) {
    reply.category = request.category;
    if (request.category != ToInt(SCRefreshCategory::ShopLimit)) return;
    ForgetOldCounts(call.player(), call.rules);
    reply.shoplimitlist = call.player().state.shoplimitlist;
}

const CommandTable shopCommands{
    Command::For<&BuyProduct>(),
    Command::For<&BuyGamble>(),
    Command::For<&DevRefresh>(),
};

}  // namespace

void VisitShop(Player& player, GameRules& rules) {
    ForgetOldCounts(player, rules);
    for (Purchases::DailyGems& gems : player.purchases.dailyGems) {
        // Nobody waits for a clock that was ahead, and nothing is paid twice.
        const int32_t ahead = std::max(0, gems.paidDay - rules.Today());
        gems.paidDay -= ahead;
        gems.lastDay -= ahead;
        const DataRef<GDS_ShopDailyGemPackage> package = rules.tables.FindShopDailyGemPackage(gems.packageID);
        const int32_t day = std::min(rules.Today(), gems.lastDay);
        if (!package || day <= gems.paidDay) continue;
        const int32_t days = day - std::exchange(gems.paidDay, day);
        const int32_t dayOfPeriod = package->Period - (gems.lastDay - day) % package->Period;
        Mailbox(player, rules)
            .Send(GDE_MailType::Mail_DailyGem1, {{GDE_RewardType::PaidGem, 0, days * package->DailyPaidGem}},
                  dayOfPeriod);
    }
}
