#include "Recovery.h"

#include <algorithm>

#include "data/DesignConstants.h"
#include "data/GameDB.h"
#include "Player.h"

namespace {

// How many whole steps have gone by since `last`, which moves along with them.
int32_t StepsSince(int32_t& last, int32_t now, int32_t secondsPerStep) {
    if (secondsPerStep <= 0 || now <= last) return 0;
    const int32_t steps = (now - last) / secondsPerStep;
    last += steps * secondsPerStep;
    return steps;
}

}  // namespace

void Recover(Player& player, int32_t now) {
    SC_AccountLogin& state = player.state;
    // The stamina counts what the player has used up.
    const int32_t rested =
        StepsSince(state.fatiguelasttime, now, static_cast<int32_t>(GameDB::RecoverStaminaTime) * 60);
    state.fatigue = std::max(0, state.fatigue - rested);
    const int32_t gained = StepsSince(state.dailydungeontime, now, GameDB::DailyTicketGainTick * 60);
    if (state.dailydungeonticket < GameDB::DailyTicketMax)
        state.dailydungeonticket = std::min(GameDB::DailyTicketMax, state.dailydungeonticket + gained);
}
