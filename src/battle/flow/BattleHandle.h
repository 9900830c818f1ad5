#pragma once

#include "battle/flow/BattleFinishType.h"
#include "core/Game.h"
#include "data/DesignEnums.h"
#include "engine/Shared.h"
#include "net/HeroState.h"
#include "ui/SubWindowType.h"
#include "ui/WindowType.h"

// The rules of one kind of map and its way through the server: start, sectors, continue, finish.
class BattleHandle : public SharedSelf<BattleHandle> {
public:
    virtual ~BattleHandle() = default;

    int32_t curChapterID = 0;
    int32_t curMapID = 0;
    GDE_MapType curMapType();    // of the current map; None without one
    GDE_MapType fixedMapType();  // the one that the handle serves
    virtual void DoStartBattle();
    virtual void TryFinishBattle(BattleFinishType result);
    // Leaves the battle; the window opens there.
    virtual void TryGotoLobby(WindowType _reserve_window, SubWindowType _reserve_sub_window);

    // How the heroes came out of an earlier part of the battle.
    void SetHeroStatus(bool isFromServer, const HeroStates& heroes);
    void InitNPCstatus(int32_t hp, int32_t mp);
    void SetPrevPlayTime(int32_t seconds);

    bool isSendStartBattle = false;
};
