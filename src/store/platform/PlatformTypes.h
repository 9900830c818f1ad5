#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The ways to log in, and the steps of the platform services.
DESCRIBED_ENUM(LoginType, int32_t, None = 0, DevTest, Facebook = 10, Guest, GOOGLEPLAY)

DESCRIBED_ENUM(PlatformState, int32_t, Start = 0, Initialize_Try, Initialize_Ing, Initialize_End,
               AutoLogin_TryForce, AutoLogin_Try, AutoLogin_Ing, AutoLogin_Gameroom_Ing, AutoLogin_Guest_Ing,
               AutoLogin_FB_Ing, AutoLogin_Failed, AutoLogin_End, SelectLoginType, SelectLogin_Try,
               SelectLogin_Ing, SelectLogin_End, LoginFullBanner_Try, LoginFullBanner_Ing,
               LoginFullBanner_End, PlatformUserInfo_Try, PlatformUserInfo_Ing, PlatformUserInfo_End,
               PlatformCoupon_Try, PlatformCoupon_Ing, PlatformCoupon_End, GameServerLogin_Try,
               GameServerLogin_Ing, GameServerLogin_End, InappPurchase_Try, InappPurchase_Ing,
               InappPurchase_End, InappFinish_Try, InappFinish_Ing, InappFinish_End, Logout_Try, Logout_Ing,
               Logout_End)

DESCRIBED_ENUM(AppStep, int32_t, None = 0, Init, PatchStart, PatchAfter, Login_Try, Prologue_BattleStart,
               Prologue_BattleEnd, Lobby_Enter)
