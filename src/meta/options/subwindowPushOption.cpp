#include "meta/options/subwindowPushOption.h"

#include "core/managers/GameMgr.h"
#include "core/storage/Push.h"
#include "meta/options/OptionUI_Push.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(subwindowPushOption, SubWindow, FIELDS(optionGame), OPERATIONS(OnClick_SavePush))

Routine subwindowPushOption::OnProcess_Open() {
    IsChange = false;
    optionGame->InitEvent();
    ListenWhileOpen(GameMgr::eventChangedPushOption, Bind<&subwindowPushOption::OnChangeEventPush>(this));
    co_return;
}

// Here, since the back key may come before the routine's end.
Routine subwindowPushOption::OnProcess_Close() {
    IsChange = false;
    if (std::exchange(OnProcess_SavePush, nullptr)) UIMgr::Instance()->OpenLoadingUI(false, 0);
    co_return;
}

void subwindowPushOption::OnClick_SavePush() {
    optionGame->SaveOption();
    StartRoutine(OnProcess_SavePush, IE_ChangePushOption());
    GameMgr::eventChangedPushOption.Raise(true);
}

Routine subwindowPushOption::IE_ChangePushOption() {
    UIMgr::Instance()->OpenLoadingUI(true, 2);
    do {
        co_await NextFrame();
    } while (!IsChange);
    CloseWindow();
}

void subwindowPushOption::OnChangeEventPush(bool) {
    DataStorage::Push::SetTimerPushLoad();
    IsChange = true;
}
