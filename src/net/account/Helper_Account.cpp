/*
 * Answers questions about the account from the design tables and the live managers: which level a
 * total experience means, how an amount of goods is written, and what to tell the player about a
 * closed feature. Nothing is stored here. FindAccountLevel asks the table first and falls back on
 * GetLevelMaxExp or the account's own values when no row fits.
 */
#include "net/account/Helper_Account.h"

#include <cmath>
#include <vector>

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/MissionTables.h"
#include "engine/text/Format.h"
#include "meta/missions/Helper_Mission.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/account/AccountMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

int32_t Helper_Account::FindAccountLevel(int32_t cur_exp, int32_t& min_exp, int32_t& max_exp) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const Shared<GameDB> data = GameDB::Instance();
    if (const DataRef<ExpData> level = data->FindAccountExp(cur_exp)) {
        min_exp = level->curr_min_exp;
        max_exp = level->curr_max_exp;
        return level->curr_level;
    }
    // No row covers this experience. If the last row is missing or not yet passed, the account's
    // present level and range are the answer; only above the last row's ReqExp is it the top
    // level.
    const DataRef<GDS_AccountExp> last = data->FindLastAccountExpScript();
    if (!last || last->ReqExp >= cur_exp) {
        min_exp = account->accountMinExp;
        max_exp = account->accountMaxExp;
        return account->accountLevel;
    }
    min_exp = last->ReqExp;
    max_exp = GetLevelMaxExp();
    return GameDB::MaxAccountLevel;
}

int32_t Helper_Account::GetLevelMaxExp() {
    const DataRef<GDS_AccountExp> row = GameDB::Instance()->FindAccountExpScript(GameDB::MaxAccountLevel);
    return row ? row->ReqExp : 9999999;
}

bool Helper_Account::IsvalidExpData(const ExpData* account_exp_table) {
    if (account_exp_table == nullptr) return false;
    const ExpData& data = *account_exp_table;
    // Both ranges need a width and must not touch: 100 to 199 followed by 200 to 299 passes, a
    // next range that starts at 199 does not.
    return data.curr_max_exp != data.curr_min_exp && data.curr_max_exp < data.next_min_exp &&
           data.next_min_exp != data.next_max_exp;
}

std::string Helper_Account::ConvertGoodsNumber(int32_t number) {
    if (number < 1'000'000) return FormatInteger(number, "N0");
    // A unit begins a thousand times above its divisor, so at least four digits stay: 1,234,567
    // becomes 1,234 thousands, 1,500,000,000 becomes 1,500 millions. The integer division cuts off
    // the rest.
    const bool isMillions = number >= 1'000'000'000;
    return FormatText("{0}<color=#ffaa00ff>{1}</color>",
                      FormatInteger(number / (isMillions ? 1'000'000 : 1'000), "N0"),
                      Localized(isMillions ? "ui_money_milion" : "ui_money_thousand"));
}

std::string Helper_Account::ConvertGoodsNumber(float number) {
    const struct {
        float from, divisor;
        const char* unit;
    } steps[] = {{1e12f, 1e9f, "ui_money_billion"},
                 {1e9f, 1e6f, "ui_money_milion"},
                 {1e6f, 1e3f, "ui_money_thousand"}};
    // Largest first, as the first step reached wins. floor keeps 1,999,999 at 1,999 thousands,
    // where rounding would show 2,000.
    for (const auto& step : steps)
        if (number >= step.from)
            return FormatFloat(std::floor(number / step.divisor), "N0") + Localized(step.unit);
    return FormatFloat(number, "N0");
}

bool Helper_Account::ShowContentsLockMsg(GDE_ContentsType contentType) {
    const Ref<MessageBoxMgr> boxes = MessageBoxMgr::Instance();
    const Shared<GameDB> data = GameDB::Instance();
    const DataRef<GDS_ContentsUnlock> row = data->FindContentsUnlock(contentType);
    if (!row) {
        boxes->ShowMessage_Default({}, "Error", "ContentsUnlock is null. Type " + EnumText(contentType));
        return false;
    }
    const DataRef<GDS_GuideMission> guide = data->FindGuideMissionByUnLockContentID(row->ID);
    std::vector<std::string> arguments;
    // Without a guide mission for this row the list stays empty and the text gets no number.
    if (guide) arguments.push_back(std::to_string(Helper_Mission::GetGuideNumber(guide->ID)));
    boxes->ShowPopup_SystemMsg(Localized(EnumText(contentType) + "_unlock_desc", arguments), -1);
    return false;
}

bool Helper_Account::CheckAutoPopupPrevTutorial() {
    const Shared<AutoPopupMgr> popups = AutoPopupMgr::Instance();
    return (AccountMgr::Instance()->IsTodayAttendance && !popups->isAttendance) ||
           popups->HasAutoPopupList(true);
}
