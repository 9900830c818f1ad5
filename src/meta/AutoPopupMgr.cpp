#include "meta/AutoPopupMgr.h"

#include "core/NotBuilt.h"

void AutoPopupMgr::AddAutoPopup(SubWindowType) { NotBuilt(); }
bool AutoPopupMgr::ExistAutoPopupData(SubWindowType) { return NotBuilt(); }
bool AutoPopupMgr::HasAutoPopupList(bool) { return NotBuilt(); }
void AutoPopupMgr::OpenAutoPopupList() { NotBuilt(); }
void AutoPopupMgr::RemoveAutoPopup(SubWindowType, bool) { NotBuilt(); }
void AutoPopupMgr::ClearAutoPopupList(bool) { NotBuilt(); }

bool AutoPopupMgr::InitInstance() { return true; }

void AutoPopupMgr::ReleaseInstance() {}
