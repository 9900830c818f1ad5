#include "Recovery.h"

#include <algorithm>

#include "data/DesignConstants.h"
#include "data/GameDB.h"
#include "Holdings.h"
#include "Mailbox.h"
#include "data/tables/RewardTables.h"

namespace {

// How many whole steps have gone by since `last`, which moves along with them.
int32_t StepsSince(int32_t& last, int32_t now, int32_t secondsPerStep) {
    if (secondsPerStep <= 0 || now <= last) return 0;
    const int32_t steps = (now - last) / secondsPerStep;
    last += steps * secondsPerStep;
    return steps;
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
