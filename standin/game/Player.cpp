#include "Player.h"

using PlayerBattle = Player::Battle;
DESCRIBE(PlayerBattle, continues, kills, trophies, spawners)
DESCRIBE(Player, userid, userkey, platformTrace, lastSerial, state, daily, week, mails, battle)
