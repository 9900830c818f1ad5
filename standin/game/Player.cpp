#include "Player.h"

using PlayerBattle = Player::Battle;
DESCRIBE(PlayerBattle, continues, kills, trophies, spawners)
using PlayerOffer = Player::Offer;
DESCRIBE(PlayerOffer, itemidx, abilities)
DESCRIBE(Player, userid, userkey, platformTrace, lastSerial, state, daily, week, mails, battle, offers,
         purchases)
