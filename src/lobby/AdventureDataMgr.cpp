#include "lobby/AdventureDataMgr.h"

#include "core/NotBuilt.h"

void AdventureDataMgr::SetCurDifficultyType(GDE_DifficultyType) { NotBuilt(); }
void AdventureDataMgr::OnSetChapterMap() { NotBuilt(); }

bool AdventureDataMgr::InitInstance() { return true; }

void AdventureDataMgr::ReleaseInstance() {}
