#include "battle/flow/BattleHandle.h"

#include "core/NotBuilt.h"
#include "data/BattleTables.h"

GDE_MapType BattleHandle::curMapType() const { return curMapScript ? curMapScript->MapType : GDE_MapType::None; }
int32_t BattleHandle::curChapterID() const { return curChapterScript ? curChapterScript->ID : 0; }
int32_t BattleHandle::curMapID() const { return curMapScript ? curMapScript->ID : 0; }

void BattleHandle::DoStartBattle() { NotBuilt(); }

void BattleHandle::TryFinishBattle(BattleFinishType) { NotBuilt(); }

void BattleHandle::TryGotoLobby(WindowType, SubWindowType) { NotBuilt(); }

void BattleHandle::SetHeroStatus(bool, const HeroStates&) { NotBuilt(); }

void BattleHandle::InitNPCstatus(int32_t, int32_t) { NotBuilt(); }
