/*
 * Shows MailDataMgr's gainDataList in a scroll list whose rows are filled on demand. Opening
 * passes on only the number of mails; the scroll content then calls back with an index and a row,
 * and the row is filled from the mail at that index.
 */
#include "meta/mail/SubWindow_MailGainList.h"

#include "engine/ui/ScrollView.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/mail/MailWidgets.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_MailGainList, SubWindow, FIELDS(noticeText, gainScrollRect),
                   OPERATIONS(OnClickClose))

void SubWindow_MailGainList::InitWindow() {
    gainScrollContent = gainScrollRect->GetObject()->GetComponentInChildren<ScrollContent_GainListItem>(true);
    gainScrollContent->eventItemUpdate = Bind<&SubWindow_MailGainList::OnScrollUpdateGainListItem>(this);
}

Routine SubWindow_MailGainList::OnProcess_Open() {
    gainScrollContent->TryListUpdate(static_cast<int32_t>(MailDataMgr::Instance()->gainDataList.size()));
    Helper_UI::SetActive(noticeText, MailDataMgr::IsMailListGachaType());
    co_return;
}

void SubWindow_MailGainList::OnScrollUpdateGainListItem(int32_t index, Ref<GainListItem> row) {
    const MailDataMgr::Mails& gains = MailDataMgr::Instance()->gainDataList;
    // The list is looked up anew for each row, so an index outside its present size leaves the row
    // as it is.
    if (index >= 0 && index < std::ssize(gains)) row->Init(gains[static_cast<size_t>(index)]);
}

void SubWindow_MailGainList::OnClickClose() {
    // A level not yet seen gets its window on the way out, requested before this one closes.
    if (AccountMgr::Instance()->HasUnseenLevel())
        UIMgr::Instance()->OpenSubWindow(SubWindowType::teamLevelUP);
    CloseWindow();
}
