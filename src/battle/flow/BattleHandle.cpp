#include "battle/flow/BattleHandle.h"

#include "core/NotBuilt.h"

GDE_MapType BattleHandle::curMapType() {
    NotBuilt();
    return {};
}

GDE_MapType BattleHandle::fixedMapType() {
    NotBuilt();
    return {};
}

void BattleHandle::DoStartBattle() { NotBuilt(); }

void BattleHandle::TryFinishBattle(BattleFinishType) { NotBuilt(); }

void BattleHandle::TryGotoLobby(WindowType, SubWindowType) { NotBuilt(); }

void BattleHandle::SetHeroStatus(bool, const HeroStates&) { NotBuilt(); }

void BattleHandle::InitNPCstatus(int32_t, int32_t) { NotBuilt(); }

void BattleHandle::SetPrevPlayTime(int32_t) { NotBuilt(); }
