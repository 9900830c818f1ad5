#include "Player.h"

using PlayerBattle = Player::Battle;
DESCRIBE(PlayerBattle, continues, kills, trophies, spawners)
using PlayerOffer = Player::Offer;
DESCRIBE(PlayerOffer, itemidx, abilities)
using PlayerAnswer = Player::Answer;
DESCRIBE(PlayerAnswer, number, reply)
DESCRIBE(Player, userid, userkey, platformTrace, lastSerial, state, daily, week, mails, battle, offers,
         purchases, answers)
