#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The kinds of bundles. Folder and file names are built from the members.
DESCRIBED_ENUM(AssetBundleType, int32_t, Unknown = 0, None = 0, GameBinData, Localize, Font, AnimSyncData,
               ProjectileInfoData, ActorComponent, ActorModel, ActorItemModel, ActorAni, Effects,
               Effect_Affect, Effect_Awake, Projectiles, SoundComponent, SoundCommon, SoundActor, SoundUI,
               SoundVoice, BGM, ModelETC, CartoonComponent, Prologue, Cartoon0, Cartoon1, Cartoon2, Cartoon3,
               Cartoon4, Cartoon5, Cartoon6, Cartoon7, Cartoon8, Cartoon9, Cartoon10, Cartoon11, Cartoon12,
               Cartoon13, Cartoon14, Cartoon15, Cartoon16, Tutorial1, Tutorial2, Tutorial3, Charupdate1,
               UI_Tooltip, UI_Battle, UI_Chat, UI_MsgBox, UI_Battle_K5, UI_Battle_CDH, UI_Dialog_BG,
               UI_Effect, UI_Icon_Actor, UI_Icon_Skill, UI_Icon_Item, UI_Icon_Rune, UI_Icon_Shop,
               UI_Icon_Star, UI_Icon_Tutorial, UI_Icon_Condition, UI_Icon_SpecialDungeon, UI_Icon_Talent,
               UI_Icon_ETC, Env_Lobby, Env_PVP, Env_Raid, Env_Daily, Env_Expedition, Env_Hero_Dungeon,
               Env_Event_Hero_Dungeon, Env_GuildSiege, Env_Scenario1_3, Env_Scenario4_6, Env_Scenario7_9,
               Env_Scenario10_12, Env_Scenario13_15, Env_Scenario16_18, Sequence, LoadPage, TutorialData,
               Env_Endlesstower, CameraAction, UltimateSkillAction, Cinematic_Story_BG,
               Cinematic_Story_Prefab, UI_ChapterBanner, Shader, End)

DESCRIBED_ENUM(AssetBundleSceneType, int32_t, None = 0, Login, Battle, Common, LobbyAlways, Lobby, Adventure,
               ActorInfo, Dictioonary, Chat, Guild, Tutorial, LightMapLevels, Level)

DESCRIBED_ENUM(SOUND_SYNC_BUNDLE_TYPE, int32_t, Common = 0, Actor, Voice)

DESCRIBED_ENUM(AssetBundleOperationType, int32_t, AssetBundleLoadLevelSimulationOperation_InEditor = 0,
               AssetBundleLoadLevelOperation, AssetBundleLoadAssetOperationSimulation,
               AssetBundleLoadAssetOperationFull)
