#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The main windows.
DESCRIBED_ENUM(WindowType, int32_t, none = -1, adventure, kingsTreasure, combatPrepare, Explore, actorInfo,
               actorCombine, dailyDungeon, guild, shop, winReward, lose, mission, mailbox, dictionary,
               createNickName, runeWorkShop, otherPlayerLobby, otherPlayerActor, focusOnBoss, friend_,
               randomShop, alchemyWorkShop, loading, loginWindow, smithyWindow, selectBattle,
               combatPrepareTower, combatPrepareDailyBattle, combatInroResult, inventory, max)
