#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The sub-windows, which open above a main window or the lobby.
DESCRIBED_ENUM(SubWindowType, int32_t, none = -1, buyShopItem, option, firstClear, runeEnhance,
               buyShopGambleItem, compareItem, mailGain, equipmentExp, missionAlarm, changeNickName,
               exploreStart, Reinforce, user, promote, actorTooltip, actorMaxLevel, attendance, runeTooltip,
               awakeInfo, heroDetailInfo, actorLevelUP, contentsNotice, sellList, stat, pushoption,
               dungeonDropInfo, production, levelupPack, arenaReward, strong, combatResult, chat,
               contentsUnlock, stageUnlock, promoteRewardList, promoteReward, battleTeam, probablity,
               beginnerGift, buyActorInfo, buyRuneInfo, gamequit, assessment, vordainterface,
               directionExploreStart, gamereview, missionClear, teamLevelUP, itemTooltip, runesetTooltip,
               levelupPackGain, afterGift, teamMaxLevelExp, leaderSkillSelect, specialGift, actorLeaderSkill,
               templePackage, specialScrollActorList, selectWorkShop, awakeSkillUpgrade, awakeSkillTooltip,
               rewardRuneEquip, guildInfo, repeatBattleOption, repeatBattleNotice, StoryDialog, SkillTalent,
               ItemEquipInven, HeroStatus, SectorResult, globalMenu, guideWindow, guideMissionClear, reward,
               noticeWindow, increaseInven, personalMission, continueBattleOnLogin, hideUI, missionChange,
               socketing, dissassemble, inGameShop, devwindow, max)
