#include "Coupons.h"

#include <algorithm>

#include "Mailbox.h"

namespace {

constexpr const char* sampleCode = "WELCOME100";
constexpr int32_t sampleGems = 100;

std::string Said(const std::string& code, const std::string& textKey) {
    return R"({"code":")" + code + R"(","msg":")" + textKey + R"("})";
}

}  // namespace

std::string RedeemCoupon(GameRules& rules, const std::string& code, const std::string& userNumber) {
    Player* const player = rules.FindAccount(
        [&](const Player& each) { return std::to_string(each.state.useridx) == userNumber; });
    if (player == nullptr) return Said("201", "msgbox_coupon_error");
    if (code != sampleCode) return Said("202", "msgbox_coupon_unknown");
    if (std::ranges::count(player->purchases.coupons, code) > 0) return Said("203", "msgbox_coupon_used");
    Call call{rules};
    try {
        call.Open(*player).purchases.coupons.push_back(code);
        Mailbox(call).Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::FreeGem, 0, sampleGems}});
        rules.Keep(*player);
        return Said("100", "");
    } catch (const std::exception&) {
        call.Undo();
        return Said("500", "msgbox_coupon_error");
    }
}
