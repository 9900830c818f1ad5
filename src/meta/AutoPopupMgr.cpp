#include "meta/AutoPopupMgr.h"

#include "core/NotBuilt.h"

void AutoPopupMgr::AddAutoPopup(SubWindowType) { NotBuilt(); }

void AutoPopupMgr::InsertAutoPopup(int32_t, SubWindowType) { NotBuilt(); }

bool AutoPopupMgr::ExistAutoPopupData(SubWindowType) {
    NotBuilt();
    return false;
}

bool AutoPopupMgr::HasAutoPopupList(bool) {
    NotBuilt();
    return false;
}

void AutoPopupMgr::OpenAutoPopupList() { NotBuilt(); }

void AutoPopupMgr::RemoveAutoPopup(SubWindowType, bool) { NotBuilt(); }

void AutoPopupMgr::ClearAutoPopupList(bool) { NotBuilt(); }

bool AutoPopupMgr::InitPrevTutorial() {
    NotBuilt();
    return false;
}

bool AutoPopupMgr::InitInstance() { return true; }

void AutoPopupMgr::ReleaseInstance() {}
