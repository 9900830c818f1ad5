#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "ui/windows/SubWindowType.h"

struct AutoPopupData {
    void SetSubWinType(SubWindowType type) { subWinType = type; }
    void Clear() { subWinType = SubWindowType::none; }

    SubWindowType subWinType = SubWindowType::none;
};

// Sub-windows that the player must see once, one after the other. The lobby and the result of a battle drive
// the queue: they open it, and remove an entry when its window has closed. Attendance waits for the lobby.
// An entry whose window cannot be had leaves when its turn comes, since others wait for an empty queue.
class AutoPopupMgr : public SingletonData<AutoPopupMgr> {
public:
    // Never a second level-up; and no cleared mission at the end while tutorials are enabled.
    void AddAutoPopup(SubWindowType type) { AddAutoPopupData({type}); }
    void AddAutoPopupData(const AutoPopupData& data);
    void InsertAutoPopup(int32_t _index, SubWindowType type);
    bool InitPrevTutorial();  // queues and opens today's attendance; false when there is none to show

    bool ExistAutoPopupData(SubWindowType type);
    bool HasAutoPopupList(bool checkLobbyState);  // with the check only those that may open here
    static bool IsCleanLobbyPopupWindow(SubWindowType type) { return type == SubWindowType::attendance; }

    void OpenAutoPopupList();  // the first that may open here; it stays queued while it is shown
    void OpenAutoPopupList(const AutoPopupData& data);

    // Popups that lead on by themselves never run the next one.
    void RemoveAutoPopup(SubWindowType _sub_type, bool runNextPopup);
    void OnSubWindowMissing(SubWindowType type);  // it was asked for and did not come
    void ClearAutoPopupList(bool bExceptCleanLobbyPopup);
    void SaveAutoPopupList();

    bool isAttendance = false;  // its window is open

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { _autoPopupList.clear(); }

private:
    using Queue = std::vector<AutoPopupData>;

    Queue::iterator FindNext();
    void Drop(SubWindowType type);

    Queue _autoPopupList;
};
