#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The vocabulary that the client shares with the game server.
DESCRIBED_ENUM(GameServerType, int32_t, Unknown = -1, Dev, Dev_QA, Real, Real_QA, IOS_TEST, End)

DESCRIBED_ENUM(QWNetResult, int32_t, Success = 200, RequestTimeout = -100, BadRequest = -102)

DESCRIBED_ENUM(QWDeviceType, int32_t, FBGameRoom = 1, Apple, Android, PC_Dev = 100)

DESCRIBED_ENUM(QWPlayResult, int32_t, PlayResult_None = 0, Win, Lose, Timeout, Cancel, Disconnect,
               Wipeout = 100)

DESCRIBED_ENUM(SCRefreshCategory, int32_t, None = 0, ShopLimit)
