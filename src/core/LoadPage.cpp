#include "core/LoadPage.h"

#include "ui/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage, Component, FIELDS())

void LoadPage::SetLoadPageEventFunc(const Callback<void()>& _begin_func, const Callback<void()>& _end_func) {
    eventLoadPageBegin = _begin_func;
    eventLoadPageEnd = _end_func;
    UIMgr::Instance()->OpenLoadingUI(false, 2);
}

void LoadPage::DestoryLoadPage() {
    eventLoadPageBegin = nullptr;
    eventLoadPageEnd = nullptr;
    Destroy(GetObject());
}
