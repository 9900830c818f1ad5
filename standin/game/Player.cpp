#include "Player.h"

DESCRIBE(Player, userid, userkey, platformTrace, lastSerial, state, daily)
