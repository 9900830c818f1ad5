#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The words of the tutorial script.
DESCRIBED_ENUM(TutorialTriggerType, int32_t, None = -1, Login, AccountLevelup, ChangeGold, Rune, BattleStart,
               Battle, BattleEnd, Reward, OpenWindow, OpenSubWindow, CloseWindow, CloseSubWindow, ReqEventID,
               ActiveSkill, RuneRecommend, NotenoughStamina, Smity_OnSelectRecipe, Smity_OnTabSocket,
               Smity_OnTabEnchant, Smity_OnTabJewel, Smity_OnTabMaterial, End)

DESCRIBED_ENUM(TutorialForceCompleteType, int32_t, None = -1, BelowActorCount_InInven,
               AboveActorCount_InInven, NotFoundActorByInname_InCurTeam, AboveRegistedCount_InCurTeam,
               BlowRegistAbleCount_InInven, CompleteTutorial, Max)

DESCRIBED_ENUM(TutorialTaskType, int32_t, None = -1, Pause, Resume, L_LoadHeroImage, R_LoadHeroImage,
               UnloadHeroImage, L_OpendDialog, R_OpendDialog, CloseDialog, TouchObject, TouchButton, Drag,
               HighlightObject, HelpImage, OpenWindow, CloseWindow, OpenSubWindow, CloseSubWindow,
               WaitInputTouch, OpenMessageBox, CloseMessageBox, ShowDialog, MeetEnemy, RunSkill, EnemyTarget,
               WaitEndSector, SelectLobbyActor, ShowHelp, WaitFullEnergy, OffHighlightObject, ShowUI,
               LearnSkill, TutorialEnd, CreateNickName, Max)

DESCRIBED_ENUM(TutorialRequireType, int32_t, None = -1, Login, AccountLevel, Gold, EquipRune, ActorLevelup,
               ActorAwake, ReqEventID, Energy, TeamLevel, NotenoughStamina, OpenWindow, OpenSubWindow,
               CloseWindow, CloseSubWindow, ActiveWindow, ClearMapID, CurMapID, SectorID, BattleTriggerIndex,
               EnoughActorCount_InInven, FoundByActorID, FoundActorByInname_InCurTeam,
               EnoughArenaRemainResetMinutes, EnoughTeamArenaRemainResetMinutes, CompleteTutorial,
               NotCompleteTutorial, ActorZeroSkillLevel, LobbyState, TopActiveSubWindow, CurGuideQuest,
               NotClearMapID, NotCompleteTutorial2, LoginType, ReadyReinforce, Max)
