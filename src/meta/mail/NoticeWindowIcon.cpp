/*
 * Ties a badge and a button to NoticeMgr's list. Each add or remove event makes it look at the
 * whole list again, so the serial in the event is not needed.
 */
#include "meta/mail/NoticeWindowIcon.h"

#include "meta/mail/NoticeMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(NoticeWindowIcon, Component, FIELDS(_onHasNoti), OPERATIONS(OnClickIcon))

void NoticeWindowIcon::OnEnable() {
    Listen(NoticeMgr::eventOnAddNotice, Bind<&NoticeWindowIcon::OnAddNotice>(this));
    Listen(NoticeMgr::eventOnRemoveNotice, Bind<&NoticeWindowIcon::OnRemoveNotice>(this));
    // The events tell only of changes, so the notices already in the list are read here once.
    updateHasNotiMark();
}

void NoticeWindowIcon::updateHasNotiMark() {
    Helper_UI::SetActive(_onHasNoti, !NoticeMgr::Instance()->_items.empty());
}

void NoticeWindowIcon::OnClickIcon() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    // Asked first, so that a tap closes an open window even when its last notice has gone.
    if (windows->IsActiveSubWindow(SubWindowType::noticeWindow))
        windows->CloseRemoveSubWindow(SubWindowType::noticeWindow);
    else if (!NoticeMgr::Instance()->_items.empty())
        windows->OpenHere(SubWindowType::noticeWindow);
    else
        Tell("ui_msg_alarm_none");
}
