/*
 * Stops a way only if it names a window that UIMgr cannot open; none passes without a message.
 */
#include "ui/ComingSoon.h"

#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

// Returns true so that it can end the && chains below, which reach it last.
static bool SayComing() {
    Tell("ui_comingsoon");
    return true;
}

bool ComingSoon::Stops(WindowType window) {
    return window != WindowType::none && !UIMgr::Instance()->CanOpenWindow(window) && SayComing();
}

bool ComingSoon::Stops(SubWindowType window) {
    return window != SubWindowType::none && !UIMgr::Instance()->CanOpenSubWindow(window) && SayComing();
}
