#include "lobby/AdventureDataMgr.h"

#include "core/NotBuilt.h"

void AdventureDataMgr::SetCurDifficultyType(GDE_DifficultyType) { NotBuilt(); }

void AdventureDataMgr::SetEventCloseMapList() { NotBuilt(); }

void AdventureDataMgr::SetEventSelectMap() { NotBuilt(); }

void AdventureDataMgr::SetEventOpenMapInfo(bool) { NotBuilt(); }

void AdventureDataMgr::SetEventSelectIcon(const Ref<CombatIconUI>&) { NotBuilt(); }

void AdventureDataMgr::OnSetChapterMap() { NotBuilt(); }

void AdventureDataMgr::InitChapterScriptList() { NotBuilt(); }

DataRows<GDS_BattleChapter> AdventureDataMgr::GetChapterList(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

DataRows<GDS_BattleChapter> AdventureDataMgr::GetCurChapterList() {
    NotBuilt();
    return {};
}

DataRef<GDS_BattleChapter> AdventureDataMgr::GetFirstChapter(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

DataRef<GDS_BattleChapter> AdventureDataMgr::GetLastChapter(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

int32_t AdventureDataMgr::GetBattleChapterIndex(GDE_DifficultyType, int32_t) {
    NotBuilt();
    return {};
}

int32_t AdventureDataMgr::GetChapterLastMapID(int32_t) {
    NotBuilt();
    return {};
}

bool AdventureDataMgr::IsChapterUnlock(GDE_DifficultyType, int32_t) {
    NotBuilt();
    return false;
}

bool AdventureDataMgr::IsChapterLastMap() {
    NotBuilt();
    return false;
}

bool AdventureDataMgr::IsNextChapterUnlock() {
    NotBuilt();
    return false;
}

void AdventureDataMgr::AddChapterUnlock(int32_t) { NotBuilt(); }

void AdventureDataMgr::AddChapterFirstClear(int32_t) { NotBuilt(); }

void AdventureDataMgr::AddChapterDic(GDE_DifficultyType, int32_t, bool) { NotBuilt(); }

bool AdventureDataMgr::IsChapterFirstClear() {
    NotBuilt();
    return false;
}

void AdventureDataMgr::ClearChapterUnlockList() { NotBuilt(); }

bool AdventureDataMgr::InitInstance() { return true; }

void AdventureDataMgr::ReleaseInstance() {}
