#pragma once

#include "core/Game.h"

#include <cstdint>

#include "engine/math/Color.h"

// Numbers and names of the design that no table changes. Many belong to parts of the design that are not
// played (yet): guilds, arenas, other teams.
struct GameConst {
    static constexpr int32_t MAX_RUNE_ENCHANT_LEVEL = 15;
    static constexpr int32_t BATTLE_ACTOR_MAX_COUNT = 4;
    static constexpr int32_t BATTLE_TEAM_MAX_COUNT = 4;
    static constexpr int32_t NORMAL_TEAM_MAX_COUNT = 4;
    static constexpr int32_t NORMAL_MEMBER_MAX_COUNT = 4;
    static constexpr int32_t EXPLORATION_MEMBER_MAX_COUNT = 3;
    static constexpr int32_t SINGLE_ARENA_MEMBER_MAX_COUNT = 5;
    static constexpr int32_t SINGLE_ARENA_DEFENSE_MEMBER_MAX_COUNT = 5;
    static constexpr int32_t TEAM_ARENA_MEMBER_MAX_COUNT = 15;
    static constexpr int32_t EXPEDITION_MEMBER_MAX_COUNT = 15;
    static constexpr int32_t BATTLE_TEAM_MAX_INDEX = 3;
    static constexpr int32_t NICKNAME_MIN_LENGTH = 2;
    static constexpr int32_t NICKNAME_MAX_LENGTH = 16;
    static constexpr int32_t EXPLORATION_ACTOR_MAX_COUNT = 5;
    static constexpr int32_t BATTLE_EXPEDITION_MEMBER_MAX_COUNT = 15;
    static constexpr int32_t BATTLE_FIELD_MAX_COUNT = 1;
    static constexpr int32_t MAX_PROMOTE_ITEM_SLOT_COUNT = 5;
    static constexpr int32_t CONTENT_UNLOCK_SAVE_ID = 1000;
    static constexpr int32_t STAGE_UNLOCK_SAVE_ID = 2000;
    static constexpr int32_t SAVE_REVIEW = 3000;
    static constexpr int32_t SAVE_PROLOGUE = 3;
    static constexpr int32_t BEGINNER_LAST_CHAPTER_ID = 4000;
    static constexpr int32_t FIRST_ACTOR_MAX_LEVEL = 6000;
    static constexpr int32_t CHAPTER_FIRST_CLEAR = 7000;
    static constexpr int32_t SCENARIO_HARD_ID = 100;
    static constexpr int32_t SCENARIO_HELL_ID = 200;
    static constexpr int32_t WORLD_MAX_COUNT = 15;
    static constexpr int32_t SCENARIO_MAX_COUNT = 3;
    static constexpr int32_t MAP_SPECIAL_DUNGEON_MAX_COUNT = 5;
    static constexpr int32_t MAP_MAX_COUNT = 10;
    static constexpr int32_t MAP_RAID_MAX_COUNT = 5;
    static constexpr int32_t MAP_CLEAR_LEVEL_MAX = 3;
    static constexpr int32_t SCENARIO_DIFFICULTY_MAX_COUNT = 3;
    static constexpr int32_t EXPEDITION_REWARD_COUNT = 3;
    static constexpr int32_t PLAYER_MAX_GRADE = 6;
    static constexpr int32_t PLAYER_MAX_AWAKE_LEVEL = 5;
    static constexpr int32_t FIELD_GIRD_ROW_COUNT = 5;
    static constexpr int32_t DAILY_DUNGEON_MAX_COUNT = 1;
    static constexpr int32_t DAILY_DUNGEON_MAP_MAX_LEVEL = 10;
    static constexpr int32_t RUNE_LIMIT_GRADE = 5;
    static constexpr int32_t BATTLE_START_POS_COLUMN_COUNT = 5;
    static constexpr int32_t BATTLE_START_POS_MAX_COUNT = 25;
    static constexpr int32_t BATTLE_SORT_ORDER_MAX_COUNT = 5;
    static constexpr int32_t RATIO_ENERGY_BALL_DROP = 50;
    static constexpr int32_t MAX_RUNE_RANDOM_OPTION_COUNT = 5;
    static constexpr int32_t DEFAULT_SUPPLY_SKILL_ID1 = 1;
    static constexpr int32_t DEFAULT_SUPPLY_SKILL_ID2 = 100;
    static constexpr int32_t DEFAULT_SUPPLY_SKILL_ID3 = 200;
    static constexpr int32_t SPECIAL_DUNGEON_ACCOUNT_LEVEL = 10;
    static constexpr int32_t MAX_SPECIAL_POINT = 100;
    static constexpr int32_t KILL_SPECIAL_POINT_REGEN = 7;
    static constexpr int32_t PLAYER_SKILL_COUNT_MIN = 5;
    static constexpr int32_t PLAYER_SKILL_COUNT_MAX = 5;
    static constexpr int32_t ENEMY_SKILL_COUNT_MIN = 0;
    static constexpr int32_t ENEMY_SKILL_COUNT_MAX = 0;
    static constexpr int32_t ENEMY_CAMERASKIPCOUNT = 3;
    static constexpr int32_t MY_CAMERASKIPCOUNT = 1;
    static constexpr int32_t BACKGROUNDEFFECT_COUNT = 3;
    static constexpr int32_t SHOP_RANDOM_TRIGGER_COUNT = 10;
    static constexpr int32_t MAX_ATTENDANCE_DAY = 28;
    static constexpr int32_t GUILD_NAME_MIN_LENGTH = 2;
    static constexpr int32_t GUILD_NAME_MAX_LENGTH = 12;
    static constexpr int32_t GUILD_INTRO_MSG_MAX_LENGTH = 200;
    static constexpr int32_t GUILD_NOTICE_MAX_LENGTH = 200;
    static constexpr int32_t GUILD_RECIVE_MAX_COUNT = 50;
    static constexpr int32_t MAX_GUILD_POST_DESCRIPTION = 100;
    static constexpr int32_t GUILD_POST_ONCE_REQUEST_COUNT = 10;
    static constexpr int32_t MAX_GUILD_POST_COUNT = 100;
    static constexpr int32_t GUILD_WAR_MAP_ID = 1301;
    static constexpr int32_t MAX_COUNT_GUILDWAR_DEFENSE_GROUP = 5;
    static constexpr int32_t MAX_COUNT_GUILDWAR_DEFENSE_MEMBER = 5;
    static constexpr int32_t GUILD_SIEGE_MEMBER_MAX_COUNT = 10;
    static constexpr int32_t BATTLE_LIMIT_TIME_GUILD_SIEGE = 300;
    static constexpr int32_t MAX_SEASON_PER_GUILD_WAR_COUNT = 6;
    static constexpr int32_t GUILD_SIEGE_TOWER_MAX_COUNT = 10;
    static constexpr int32_t SPECIAL_SCROLL_1 = 26;
    static constexpr int32_t SPRCIAL_SCROLL_2 = 27;
    static constexpr int32_t AWAKE_SKILL_UPGRADE_MAX_LEVEL = 5;
    static constexpr int32_t AWAKE_SKILL_UPGRADE_INGREDIENT_MAX_COUNT = 2;
    static constexpr int32_t ENDLESS_TOWER_BOSS_FLOOR = 5;
    static constexpr int32_t MAX_AUTO_REPEAT_BATTLE_COUNT = 20;

    static constexpr float BASE_RESOLUTION_X = 1280.0f;
    static constexpr float BASE_RESOLUTION_Y = 720.0f;
    static constexpr float FIXED_UPDATE_DELTA_TIME = 0.04f;
    static constexpr float ShowTutorialMinDownload = 100.0f;
    static constexpr float FIELD_GRID_WIDTH_SIZE = 2.0f;
    static constexpr float FIELD_GRID_HEIGHT_SIZE = 2.0f;
    static constexpr float FIELD_GRID_WIDTH_HALF = 1.0f;
    static constexpr float FIELD_GRID_HEIGHT_HALF = 1.0f;
    static constexpr float FIELD_CLAMP_MARGIN_X = 0.8f;
    static constexpr float BATTLE_START_GIRD_MAX_WIDTH = 10.0f;
    static constexpr float ACTOR_HUD_HP_BAR_SHOW_TIME = 5.0f;
    static constexpr float ACTOR_GLOBAL_COOLTIME = 0.1f;
    static constexpr float ACTOR_ENERGY_REGEN_TIME = 1.0f;
    static constexpr float ACTOR_MIN_DISTANCE = 0.1f;
    static constexpr float ACTOR_MIN_DISTANCE_SQARED = 0.010000001f;  // the square of 0.1f as computed
    static constexpr float MaxAttackAniSpeed = 1.1f;
    static constexpr float Projectile_Goal_LengthSquared = 0.25f;
    static constexpr float TargetBigBaseLine = 2.0f;
    static constexpr float RateTargetRadiusOnProjectileHit = 0.7f;
    static constexpr float ACTOR_HUD_OFFSET_Y_INFLUENCE = 0.0f;
    static constexpr float ACTOR_HUD_OFFSET_Y_DIALOG = 0.5f;
    static constexpr float NORMAL_ATTACK_KNOCKBACK_DISTANCE = 0.5f;
    static constexpr float FIRST_ATTACK_COOL_TIME = 1.6f;
    static constexpr float FIRST_ATTACK_COOL_INTERVAL = 0.2f;
    static constexpr float ACTOR_PAUSE_SPEED = 0.001f;
    static constexpr float ACTOR_SKILL_SPEED = 1.0f;
    static constexpr float ROTATE_TO_TARGET_LIMIT_DEGREE = 45.0f;
    static constexpr float RIVEVE_WAIT_TIME = 3.0f;
    static constexpr float WAIT_CONTINUE_TIME = 2.0f;
    static constexpr float ZOOM_FACTOR = 45.0f;
    static constexpr float DECREASE_TIME = 2.0f;

    static constexpr const char* PLAYER_TAG = "Player";
    static constexpr const char* ENEMY_TAG = "Enemy";
    static constexpr const char* TERRAIN_TAG = "Terrain";
    static constexpr const char* RANDER_TARGET_LAYER = "RenderTarget";
    static constexpr const char* SKIP_PREFAB_NAME = "None";
    static constexpr const char* LOCALIZE_STR_DESC = "_desc";
    static constexpr const char* LOCALIZE_STR_WORLD_MAP = "worldmap_";
    static constexpr const char* BGM_Default_Lobby = "BGM_Lobby";
    static constexpr const char* BGM_Battle_Victory = "BGM_Victory03";
    static constexpr const char* BGM_Battle_Victory_Pose = "BGM_Victory01";
    static constexpr const char* BGM_Battle_Defeat = "BGM_Defeat01";
    static constexpr const char* BGM_Battle_Ready = "BGM_BattleReady";
    static constexpr const char* BGM_Battle_Boss = "BGM_BattleBoss";
    static constexpr const char* TUTORIAL_LAYER = "Tutorial";
    static constexpr const char* REVIVE_EFFECT = "resurrection";
    static constexpr const char* REVIVE_SOUND = "m_spell_hit_light03";
    static constexpr const char* TIME_BOMB_EFFECT = "explosion_hit_01_red";
    static constexpr const char* TIME_BOMB_SOUND = "m_explosion_normal_small01";

    static constexpr bool ACTOR_SKILL_EFFECT = false;

    static constexpr Color StruckColor_Normal{1, 1, 1, 1};
    static constexpr Color StruckColor_Fire{1, 0, 0, 1};
    static constexpr Color StruckColor_Water{0, 0, 1, 1};
    static constexpr Color StruckColor_Earth{0, 1, 0, 1};
    static constexpr Color AffectColor_Poison{0, 0.2f, 0, 1};
    static constexpr Color AffectColor_Bleed{0.2f, 0, 0, 1};
    static constexpr Color AffectColor_Breath{0.2f, 0, 0, 1};
    static constexpr Color AffectColor_Stone{0.2f, 0.2f, 0.2f, 1};
    static constexpr Color AffectColor_Freeze{0.3f, 0.3f, 1, 1};

    static constexpr int32_t NORMAL_ATTACK_KNOCKBACK = 0;
};
