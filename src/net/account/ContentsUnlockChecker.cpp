#include "net/account/ContentsUnlockChecker.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "engine/platform/Log.h"
#include "meta/missions/MissionMgr.h"

bool ContentsUnlockChecker::Initialize() {
    _unlockedContents.clear();
    SetIsAllUnlockContent(false);
    return SingletonData<>::Initialize();
}

void ContentsUnlockChecker::ReleaseInstance() { eventChangedUnlockContent.Clear(); }

bool ContentsUnlockChecker::AddContentUnlock(int32_t contentID) {
    if (!GameDB::Instance()->FindContentsUnlock(contentID)) {
        Log::Error("no unlock data : " + std::to_string(contentID));
        return false;
    }
    if (std::ranges::count(_unlockedContents, contentID) > 0) return false;
    _unlockedContents.push_back(contentID);
    MissionMgr::Instance()->AddNewWeeklyMissionsByUnlock();
    return true;
}

bool ContentsUnlockChecker::AddContentUnlock(GDE_ContentsType contentType, int32_t) {
    if (const auto row = GameDB::Instance()->FindContentsUnlock(contentType))
        return AddContentUnlock(row->ID);
    Log::Error("no unlock data : " + EnumText(contentType) + " ");
    return false;
}

bool ContentsUnlockChecker::TryContentUnlock(int32_t contentID, GDE_ContentsType& contentType) {
    contentType = GDE_ContentsType::None;
    if (!AddContentUnlock(contentID)) return false;
    contentType = GameDB::Instance()->FindContentsUnlock(contentID)->ContentsType;
    return true;
}

bool ContentsUnlockChecker::IsContentUnlock(GDE_ContentsType contentType, int32_t) const {
    const auto row = GameDB::Instance()->FindContentsUnlock(contentType);
    return row && std::ranges::count(_unlockedContents, row->ID) > 0;
}

bool ContentsUnlockChecker::IsContentUnlock(int32_t id) const {
    const auto row = GameDB::Instance()->FindContentsUnlock(id);
    return row && std::ranges::count(_unlockedContents, row->ID) > 0;
}

void ContentsUnlockChecker::SetIsAllUnlockContent(bool value) {
    _isAllUnlockContent = value;
    eventChangedUnlockContent.Raise(value);
}
