#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Refusals that the player reads; each has a text in the text tables.
namespace ErrorCode {

DESCRIBED_ENUM(Common, int32_t, wating_from_server_respone = 0, invalid_network_state)

DESCRIBED_ENUM(Login, int32_t, invalid_account_block_data = 100)

DESCRIBED_ENUM(Account, int32_t, not_enough_gold = 200, not_enough_runedust, already_max_actor_inven)

DESCRIBED_ENUM(Actor, int32_t, not_found_script = 300, not_found_model, invalid_actor_data,
               same_profile_actor, max_level, no_max_level, empty_next_grade, invalid_serial_list,
               invalid_promote_consumes, try_profile_hero_in_comsume, empty_consume_actors,
               overflow_max_count, team_member_in_consume_list, next_level_max, promote_materials_Lack,
               empty_hero_sell, Hero_Lock, Include_Team, Invaild_skill_Id, sell_leader)

DESCRIBED_ENUM(AwakeSkill, int32_t, Hero = 1, AwakeSlot, AwakeLevel, NotFoundAwakeSkill, MissMatchSkillGroup)

DESCRIBED_ENUM(Rune, int32_t, invalid_rune_data = 400, overflow_max_count, invalid_rune_craft_data)

DESCRIBED_ENUM(Item, int32_t, not_found_script = 500, invalid_item_data, unable_sell_item, no_exp_item,
               no_currency_item, max_level, diffrent_equipped_slot, no_equip_item,
               invalid_equipped_actor_data)

DESCRIBED_ENUM(Team, int32_t, empty_current_team = 600, already_same_bundle, invalid_team_index,
               invalid_team_slot_index, invalid_actor_serial_list, invalid_actor_serial_count,
               invalid_slot_index, no_registred_team, already_registred_team)

DESCRIBED_ENUM(Shop, int32_t, over_limit_count = 700)

DESCRIBED_ENUM(Battle, int32_t)

DESCRIBED_ENUM(Supply, int32_t, invalid_supply_data = 900, not_enough_money, not_enough_item,
               already_max_level)

DESCRIBED_ENUM(Friend, int32_t, friend_request_done = 1000)

DESCRIBED_ENUM(Explore, int32_t, notopenexplore = 1100, Started, MisMatchHeroCount, AttendHero, NotFoundHero,
               NotClearMap, NotOpenExplore, CoolTime, LackPower, MisMatchExplore, NotFoundExplore, NotStarted,
               MaxActorCount)

DESCRIBED_ENUM(Assessment, int32_t, CrimeReport_Comment = 1200, CrimeReport_Reported)

}  // namespace ErrorCode
