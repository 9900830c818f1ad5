#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Questions that the game asks the player; each has a title and a text in the text tables.
namespace ActionCode {

DESCRIBED_ENUM(Common, int32_t, QuitGame = 0, QuitGameForce, RestartGameForce)

DESCRIBED_ENUM(Login, int32_t, ForceLogout = 100, AlreadyLogin)

DESCRIBED_ENUM(Account, int32_t, Expand_actor_inven = 200)

DESCRIBED_ENUM(Actor, int32_t, Combine = 300, Combine_unregiste_team_member, Promote, Next_Level_max,
               combine_unregiste_account_leader, Promote_slot_max, Explore_hero_team, sell_alert_title,
               Hero_lock, explore_hero_sell, AwakeSkillSet, combine_msgbox_fullmax, combine_msgbox_cancel,
               combine_msgbox_max, combine_slot_max, character_combine_awakereset,
               character_combine_awakereset_2, combine_unregiste_arena_defense, awake_msgbox_empty_material)

DESCRIBED_ENUM(Rune, int32_t, Add = 400, Equip, Unequip, Enchant, Sell, RuneCraft)

DESCRIBED_ENUM(Team, int32_t, Registe = 600, Unregiste, UnregistAll, QuickRegiste, Move_to_empty_slot,
               Exchange_team_slot)

DESCRIBED_ENUM(Shop, int32_t, Buy = 700)

DESCRIBED_ENUM(Supply, int32_t, Upgrade = 900)

DESCRIBED_ENUM(Explore, int32_t, ExploreInfo = 1100, ExploreStart, ExploreEnd, ExplorePossible,
               ExploreProcessing, ExploreTeam)

DESCRIBED_ENUM(Assessment, int32_t, CrimeReport = 1200)

}  // namespace ActionCode
