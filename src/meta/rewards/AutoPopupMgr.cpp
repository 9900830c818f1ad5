#include "meta/rewards/AutoPopupMgr.h"

#include <algorithm>

#include "lobby/LobbyMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum SubWindowType;

constexpr SubWindowType openedByQueue[] = {runeEnhance, attendance,           missionClear,
                                           teamLevelUP, guideWindow,          guideMissionClear,
                                           reward,      continueBattleOnLogin};

// After a claim its reply leads on, to the reward or to the next popup.
bool LeadsOnItself(SubWindowType type) {
    if (type == missionClear || type == guideMissionClear) return MissionMgr::Instance()->IsClaiming();
    return type == missionAlarm || type == continueBattleOnLogin || type == dissassemble;
}

bool CanOpen(SubWindowType type) { return std::ranges::count(openedByQueue, type) != 0; }

}  // namespace

bool AutoPopupMgr::InitInstance() {
    _autoPopupList.clear();
    return true;
}

void AutoPopupMgr::AddAutoPopupData(const AutoPopupData& data) {
    if (data.subWinType == missionClear && TutorialMgr::Instance()->_bEnable) return;
    InsertAutoPopup(static_cast<int32_t>(_autoPopupList.size()), data.subWinType);
}

void AutoPopupMgr::InsertAutoPopup(int32_t _index, SubWindowType type) {
    if (type == teamLevelUP && ExistAutoPopupData(type)) return;
    const auto place = std::clamp<ptrdiff_t>(_index, 0, std::ssize(_autoPopupList));
    _autoPopupList.insert(_autoPopupList.begin() + place, {type});
}

bool AutoPopupMgr::InitPrevTutorial() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    isAttendance = false;
    if (windows->IsReserveList() || windows->IsOpenWindowList() || windows->IsOpenSubWindowList() ||
        !AccountMgr::Instance()->IsTodayAttendance || QWNetworkMgr::IsClientMode() ||
        ExistAutoPopupData(attendance))
        return false;
    AddAutoPopup(attendance);
    OpenAutoPopupList();
    return true;
}

bool AutoPopupMgr::ExistAutoPopupData(SubWindowType type) {
    return std::ranges::count(_autoPopupList, type, &AutoPopupData::subWinType) != 0;
}

bool AutoPopupMgr::HasAutoPopupList(bool checkLobbyState) {
    return checkLobbyState ? FindNext() != _autoPopupList.end() : !_autoPopupList.empty();
}

AutoPopupMgr::Queue::iterator AutoPopupMgr::FindNext() {
    return std::ranges::find_if(_autoPopupList, [](const AutoPopupData& data) {
        return !IsCleanLobbyPopupWindow(data.subWinType) || LobbyMgr::Instance()->IsInLobbyState();
    });
}

void AutoPopupMgr::OpenAutoPopupList() {
    while (HasAutoPopupList(true)) {
        const AutoPopupData next = *FindNext();
        if (CanOpen(next.subWinType)) return OpenAutoPopupList(next);
        Drop(next.subWinType);
    }
}

void AutoPopupMgr::OpenAutoPopupList(const AutoPopupData& data) {
    if (CanOpen(data.subWinType)) UIMgr::Instance()->OpenSubWindow(data.subWinType);
}

// The lobby does nothing else until today's attendance has been shown.
void AutoPopupMgr::Drop(SubWindowType type) {
    std::erase_if(_autoPopupList, [=](const AutoPopupData& data) { return data.subWinType == type; });
    if (type == attendance) AccountMgr::Instance()->IsTodayAttendance = false;
}

void AutoPopupMgr::OnSubWindowMissing(SubWindowType type) {
    if (!ExistAutoPopupData(type)) return;
    Drop(type);
    OpenAutoPopupList();
}

void AutoPopupMgr::RemoveAutoPopup(SubWindowType _sub_type, bool runNextPopup) {
    if (_sub_type == SectorResult) return;
    const auto found = std::ranges::find(_autoPopupList, _sub_type, &AutoPopupData::subWinType);
    if (found != _autoPopupList.end()) _autoPopupList.erase(found);
    if (runNextPopup && !LeadsOnItself(_sub_type)) OpenAutoPopupList();
}

void AutoPopupMgr::ClearAutoPopupList(bool bExceptCleanLobbyPopup) {
    std::erase_if(_autoPopupList, [=](const AutoPopupData& data) {
        return !bExceptCleanLobbyPopup || !IsCleanLobbyPopupWindow(data.subWinType);
    });
}

void AutoPopupMgr::SaveAutoPopupList() {
    if (HasAutoPopupList(true)) ClearAutoPopupList(true);
}
