#pragma once

#include "core/Game.h"

#include <string>
#include <string_view>

#include "assets/bundles/AssetBundleType.h"
#include "battle/actor/ActorTypes.h"
#include "battle/combat/EffectTypes.h"
#include "battle/combat/ProjectileTypes.h"
#include "engine/world/Type.h"

// What animations, their timed events and projectiles are made of. Files hold these by name; each enum has a
// small class that turns names into values. A name that fits none gives the first value, and an error line in
// debug builds.

DESCRIBED_ENUM(ANIM_STATE, int32_t, IDLE_LOBBY_1 = 0, IDLE_LOBBY_2, IDLE, RUN, STRUCK, STUN, VICTORY, DEATH,
               SPAWN, STRUCK_KNOCKDOWN_DOWN, STRUCK_KNOCKDOWN_UP, KNOCKBACK, READY, ATTACK_1, ATTACK_2,
               ATTACK_3, SKILL_1, SKILL_2, SKILL_3, SKILL_4, SKILL_5, SKILL_6, SKILL_7, SKILL_8, SKILL_9,
               SKILL_10, ATTACK_1_1, ATTACK_2_1, ATTACK_3_1, BREAK_START, BREAK_LOOP, BREAK_END, IDLE_READY,
               ATTACK_4, ATTACK_5, ATTACK_6, END)

struct AnimState {
    static std::string_view StateToString(ANIM_STATE state) { return EnumName(state); }
    // Only the first three attacks count as normal ones.
    static bool IsNormalAttackState(ANIM_STATE state);
    static bool IsSkillState(ANIM_STATE state);
};

DESCRIBED_ENUM(ANIMEVENT_TYPE, int32_t, EFFECT = 0, SOUND, HIT, PROJECTILE, CAMERA_ZOOM, CAMERA_SHAKE,
               GAME_SPEED, CAMERA_BONE_ANIMATION, MOTION_BLUR, SCREEN_DARK, SCREEN_FADE_OUTIN, Unknown)

struct AnimEventType {
    static std::string_view TypeToString(ANIMEVENT_TYPE type) { return EnumName(type); }
    static ANIMEVENT_TYPE TypeToEnum(std::string_view name);
    static bool IsAttackSync(ANIMEVENT_TYPE type);
};

// Where on a model something is attached.
struct BoneType {
    static std::string_view TypeToString(BONE_TYPE type) { return EnumName(type); }
    static BONE_TYPE TypeToEnum(std::string_view name);  // the first bone whose name it contains
    // The objects of a rig have spaces where these names have underscores.
    static std::string TypeToString_ForFindBone(BONE_TYPE type);
    static BONE_TYPE TypeToEnum_ForFindBone(std::string name);
};

// How an effect is placed.
struct EffectAttachType {
    static std::string_view TypeToString(EFFECT_ATTACH_TYPE type) { return EnumName(type); }
    static EFFECT_ATTACH_TYPE TypeToEnum(std::string_view name);  // the first type whose name it contains
};

// Which way an effect faces.
struct EffectForwardType {
    static std::string_view TypeToString(EFFECT_FORWARD_TYPE type) { return EnumName(type); }
    static EFFECT_FORWARD_TYPE TypeToEnum(std::string_view name);  // the first type whose name it contains
};

struct ProjectileFlyType {
    static std::string_view TypeToString(PROJECTILE_FLY_TYPE type) { return EnumName(type); }
    static PROJECTILE_FLY_TYPE TypeToEnum(std::string_view name);
};

struct ProjectileHitType {
    static std::string_view TypeToString(PROJECTILE_HIT_TYPE type) { return EnumName(type); }
    static PROJECTILE_HIT_TYPE TypeToEnum(std::string_view name);
};

// Which sounds the sound of an event is found among.
struct SoundSyncBundleType {
    static std::string_view TypeToString(SOUND_SYNC_BUNDLE_TYPE type) { return EnumName(type); }
    // The first type whose name it contains; Common without a sound. `description` goes into the error line.
    static SOUND_SYNC_BUNDLE_TYPE TypeToEnum(std::string_view soundName, std::string_view name,
                                             std::string_view description);
    static AssetBundleType GetAssetBundleType(SOUND_SYNC_BUNDLE_TYPE type);
};
