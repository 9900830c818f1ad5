#include "core/loading/LoadPage_Normal.h"

#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage_Normal, LoadPage, FIELDS())

bool LoadPage_Normal::OpenLoadPage() {
    SetActive_LoadPage(static_cast<bool>(imageTarget));
    if (!imageTarget) return false;
    UIMgr::Instance()->ForceOutCurFade();
    UpdateLoadingTip();
    StartRoutine(OnProcess_Open());
    return true;
}

Routine LoadPage_Normal::OnProcess_Open() {
    SetProgress(0);
    co_await NextFrame();
    SendLoadPageBegin();
}

void LoadPage_Normal::CloseLoadPage() { StartRoutine(OnProcess_Close()); }

Routine LoadPage_Normal::OnProcess_Close() {
    co_await NextFrame();
    End();
}

void LoadPage_Normal::End() {
    ClearLoadingImage();
    SetActive_LoadPage(false);
    SendLoadPageEnd();
}
