#include "net/account/ContentsUnlockChecker.h"

#include "core/NotBuilt.h"

bool ContentsUnlockChecker::Initialize() {
    NotBuilt();
    return false;
}

bool ContentsUnlockChecker::AddContentUnlock(int32_t) {
    NotBuilt();
    return false;
}

bool ContentsUnlockChecker::AddContentUnlock(GDE_ContentsType, int32_t) {
    NotBuilt();
    return false;
}

bool ContentsUnlockChecker::TryContentUnlock(int32_t, GDE_ContentsType&) {
    NotBuilt();
    return false;
}

bool ContentsUnlockChecker::IsContentUnlock(GDE_ContentsType, int32_t) {
    NotBuilt();
    return false;
}

bool ContentsUnlockChecker::IsContentUnlock(int32_t) {
    NotBuilt();
    return false;
}

void ContentsUnlockChecker::SetIsAllUnlockContent(bool) { NotBuilt(); }

bool ContentsUnlockChecker::InitInstance() { return true; }

void ContentsUnlockChecker::ReleaseInstance() {}
