#include "ui/ComingSoon.h"

#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/windows/UIMgr.h"

static bool Tell() {
    MessageBoxMgr::Instance()->ShowPopup_SystemMsg(LocalizeMgr::Instance()->GetLocalizeStr("ui_comingsoon"));
    return true;
}

bool ComingSoon::Stops(WindowType window) {
    return window != WindowType::none && !UIMgr::Instance()->CanOpenWindow(window) && Tell();
}

bool ComingSoon::Stops(SubWindowType window) {
    return window != SubWindowType::none && !UIMgr::Instance()->CanOpenSubWindow(window) && Tell();
}
