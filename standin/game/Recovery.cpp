#include "Recovery.h"

#include <algorithm>

#include "data/DesignConstants.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/ShopTables.h"
#include "rules/ShopRules.h"

namespace {

// How many whole steps have gone by since `last`, which moves along with them.
int32_t StepsSince(int32_t& last, int32_t now, int32_t secondsPerStep) {
    last = std::min(last, now);  // the clock was ahead, and has been set right
    if (secondsPerStep <= 0) return 0;
    const int32_t steps = (now - last) / secondsPerStep;
    last += steps * secondsPerStep;
    return steps;
}

// Likewise nothing ends later than if it had begun now.
void BringEndsNear(SC_AccountLogin& state, const GameRules& rules) {
    const int32_t now = rules.Now();
    for (const Shared<ServerDefItemCraft>& craft : Entries(state.craftlist))
        if (const DataRef<ProgramItemScript> piece = rules.tables.FindItem(craft->rewardid))
            craft->finishtime = std::min(craft->finishtime, now + piece->CraftTime);
    for (const Shared<ServerDefExplore>& explore : Entries(state.explorelist))
        if (const DataRef<GDS_Explore> row = rules.tables.GetExplore(explore->id))
            explore->finishtime = std::min(explore->finishtime, now + row->Time * 60);
    for (const Shared<LimitItemInfo>& limit : Entries(state.shoplimitlist)) {
        const DataRef<GDS_Shop> row = rules.tables.FindShopItem(limit->productid);
        const int32_t next = row ? ShopRules::GetResetDate(*row, DateTime::FromUnixSeconds(now)) : 0;
        // An update may have given an end to what was for ever.
        if (next != 0 && (limit->resetdate == 0 || next < limit->resetdate)) limit->resetdate = next;
    }
}

void BeginDay(SC_AccountLogin& state, GameRules& rules) {
    state.corruption = state.dailydungeonpaycount = 0;
    state.corruptiontime = rules.Now();
    const auto& explores = rules.tables.DB_ExploreMgr.DataList;
    state.explorebonus = MakeShared<std::vector<Shared<ServerDefExploreBonus>>>();
    int32_t toSkip = rules.Roll(static_cast<int32_t>(explores.size()));
    for (const auto& [id, row] : explores)
        if (toSkip-- == 0) Add(state.explorebonus).id = id;
}

}  // namespace

void Recover(Player& player, GameRules& rules) {
    SC_AccountLogin& state = player.state;
    const int32_t now = rules.Now();
    BringEndsNear(state, rules);
    if (state.corruptiontime / GameRules::secondsPerDay != rules.Today()) BeginDay(state, rules);
    // The stamina counts what the player has used up.
    const int32_t rested =
        StepsSince(state.fatiguelasttime, now, static_cast<int32_t>(GameDB::RecoverStaminaTime) * 60);
    state.fatigue = std::max(0, state.fatigue - rested);
    const int32_t gained = StepsSince(state.dailydungeontime, now, GameDB::DailyTicketGainTick * 60);
    if (state.dailydungeonticket < GameDB::DailyTicketMax)
        state.dailydungeonticket = std::min(GameDB::DailyTicketMax, state.dailydungeonticket + gained);
}

bool Attend(Player& player, GameRules& rules) {
    constexpr int32_t daysOfBoard = 28;
    ServerDefAttendance& attendance = *player.state.attendance;
    const int32_t today = rules.Today();
    if (attendance.attendanceDate == today) return false;
    attendance.attendanceState = true;
    attendance.attendanceDate = today;
    attendance.attendanceDay = attendance.attendanceDay % daysOfBoard + 1;
    if (const DataRef<GDS_Check_Attendance> row =
            rules.tables.FindCheckAttendanceMgr(attendance.attendanceDay))
        Mailbox(player, rules)
            .Send(GDE_MailType::Mail_Check_Attendance, {{row->RewardType, row->RewardID, row->RewardCount}},
                  row->ID);
    return true;
}
