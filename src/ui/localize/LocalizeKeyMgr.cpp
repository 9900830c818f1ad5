#include "ui/localize/LocalizeKeyMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(LocalizeKeyMgr, SingletonComponent<LocalizeKeyMgr>, FIELDS())

std::string LocalizeKeyMgr::FindActionKey(int32_t) {
    NotBuilt();
    return {};
}

std::string LocalizeKeyMgr::FindErrorKey(int32_t) {
    NotBuilt();
    return {};
}

void LocalizeKeyMgr::AwakeInstance() {}

bool LocalizeKeyMgr::InitInstance() { return true; }

void LocalizeKeyMgr::ReleaseInstance() {}
