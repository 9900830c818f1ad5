#pragma once

#include "core/SingletonData.h"
#include "ui/SubWindowType.h"

// Sub-windows that open by themselves, one after the other.
class AutoPopupMgr : public SingletonData<AutoPopupMgr> {
public:
    void AddAutoPopup(SubWindowType type);
    void InsertAutoPopup(int32_t _index, SubWindowType type);
    bool ExistAutoPopupData(SubWindowType type);
    bool HasAutoPopupList(bool checkLobbyState);
    void OpenAutoPopupList();
    void RemoveAutoPopup(SubWindowType _sub_type, bool runNextPopup);
    void ClearAutoPopupList(bool bExceptCleanLobbyPopup);
    bool InitPrevTutorial();  // queues today's attendance; false when there is none to show

    bool isAttendance = false;
    bool isBeginnerAttendance = false;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;
};
