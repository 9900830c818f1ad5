#pragma once

class BattleHandle;

// How the bosses of a battle compare with the current team: armour times damage of the one side over that of
// the other. 0 without bosses; infinite for a team that cannot fight.
float GetBattleDifficulty(const BattleHandle& battle);
