#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The lobby's views, extension stages, scenery, heroes and menu objects.
DESCRIBED_ENUM(LobbyViewMoveType, int32_t, Left = 0, Right)

DESCRIBED_ENUM(LobbyViewType, int32_t, None = 0, Default, Default_FixedCamera, Default_Window, CombatPrepare,
               Dictionary, ActorInfo, Temple, BuyActor, CombatExplorePrepare)

DESCRIBED_ENUM(LobbyExtendAreaType, int32_t, CombatPrepare = 0, Dictionary, Temple, ActorInfo, BuyActor,
               CombatExplorePrepare, Default_Lite, End)

DESCRIBED_ENUM(LobbyThemeType, int32_t, Unknown = 0, Default)

DESCRIBED_ENUM(LobbyEnvType, int32_t, Unknown = 0, Default, BuyActor, Dictionary)

DESCRIBED_ENUM(LobbyActorStateType, int32_t, Unknown = 0, Idle, AniLoop, Click, PrepareBattle, EnterBattle)

DESCRIBED_ENUM(LobbyMenuCondType, int32_t, None = 0, Disable, Unlock)
