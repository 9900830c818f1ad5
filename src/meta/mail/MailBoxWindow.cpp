#include "meta/mail/MailBoxWindow.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "engine/text/Format.h"
#include "engine/ui/ScrollView.h"
#include "meta/mail/MailDataMgr.h"
#include "meta/mail/MailListData.h"
#include "meta/mail/MailWidgets.h"
#include "meta/mail/NoticeMgr.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/MissionPackets.h"
#include "roster/items/EquipItemMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MailBoxWindow, MainWindow,
                   FIELDS(toggleGroup, textNoneMail, mailScrollRect, _detailWindow, _listWindow, btnRecvAll),
                   OPERATIONS(OnClickBeforeMail, OnClickNextMail, OnClickCloseWindow, OnClickReward,
                              OnClickMailRecvAll, OnDeleteMail))

namespace {

using RecvAllState = MailDataMgr::RecvAllState;

MailDataMgr& Store() { return *MailDataMgr::Instance(); }

void OnAnswer_Expand(bool ok) {
    if (ok) UIMgr::Instance()->OpenSubWindow(SubWindowType::increaseInven);
}

// The mailbox opens in the lobby only.
void OnAnswer_Inventory(bool ok) {
    if (ok) UIMgr::Instance()->OpenWindow(WindowType::inventory);
}

}  // namespace

void MailBoxWindow::InitWindow() {
    _mailScrollContent =
        mailScrollRect->GetObject()->GetComponentInChildren<ScrollContent_MailboxListItem>(true);
    _mailScrollContent->eventItemUpdate = Bind<&MailBoxWindow::OnScrollUpdateMailListItem>(this);
}

Routine MailBoxWindow::OnProcess_Open() {
    ListenWhileOpen(MailDataMgr::eventMailListUpdate, Bind<&MailBoxWindow::OnUpdateMailList>(this));
    ListenWhileOpen(MailDataMgr::eventNewMail, Bind<&MailBoxWindow::OnNewMail>(this));
    ListenWhileOpen(MailDataMgr::eventNoneMail, Bind<&MailBoxWindow::OnNoneMail>(this));
    ListenWhileOpen(GameMgr::eventNewDay, Bind(this, [] { Store().InitMailList(); }));  // attendance pays
    ListenWhileOpen(ToggleGroupUI::eventClickToggle, Bind<&MailBoxWindow::OnClickToggle>(this));
    CloseDetailPopUp();
    toggleGroup->SetToggleOnIndex(0);
    Store().curToggleIndex = 0;
    if (Store().curMailListCount() > 0) OnUpdateMailList();  // the answer may be slow, or a refusal
    Store().InitMailList();
    co_await NextFrame();
}

Routine MailBoxWindow::OnProcess_Close() {
    CloseDetailPopUp();
    eventUpdateMail.Clear();
    co_await NextFrame();
}

void MailBoxWindow::OnEscapeProcess() {
    if (!CloseDetailPopUp()) MainWindow::OnEscapeProcess();
}

void MailBoxWindow::OnClickCloseWindow() {
    if (!CloseDetailPopUp()) CloseWindow();
}

// ---- The list ----

// An empty list may be one that has not come, or was refused: drawing it would take the badge away.
void MailBoxWindow::OnUpdate() {
    if (std::exchange(_hasExpired, false)) OnUpdateMailList();
    if (isVisible() && Store().curMailListCount() > 0) Store().TryMailList();
}

void MailBoxWindow::OnClickToggle(int32_t, int32_t cur, Ref<ToggleGroupUI> group) {
    if (group != toggleGroup || cur == Store().curToggleIndex) return;
    Store().curToggleIndex = cur;
    OnUpdateMailList();
}

void MailBoxWindow::OnUpdateMailList() {
    Store().CheckExpireTime_MailList();
    // The open mail, or a neighbour of it, may be gone.
    if (const Shared<MailListData> open = Store().curMailData())
        OpenDetailPopUp(open);
    else
        CloseDetailPopUp();
    _mailScrollContent->TryListUpdate(Store().curMailListCount());
    Store().curMailListCount() < 1 ? OnNoneMail() : OnNewMail();
}

void MailBoxWindow::OnScrollUpdateMailListItem(int32_t index, Ref<MailboxListItem> row) {
    if (Store().CheckExpireTime_Mail(index))
        row->Init(Store().GetMailAt(index));
    else
        _hasExpired = true;
}

void MailBoxWindow::OnNewMail() {
    Helper_UI::SetActive(textNoneMail, false);
    const RecvAllState state = Store().GetRecvMailAllState();
    Helper_UI::SetActive(btnRecvAll, state == RecvAllState::HasRewards);
    if (state == RecvAllState::ReadNotices)
        NoticeMgr::Instance()->RemoveNotice(NoticeType::HaveMail, 0);
    else
        NoticeMgr::Instance()->AddNotice(NoticeType::HaveMail, 0, 0);
}

void MailBoxWindow::OnNoneMail() {
    Helper_UI::SetActive(textNoneMail, true);
    Helper_UI::SetActive(btnRecvAll, false);
    NoticeMgr::Instance()->RemoveNotice(NoticeType::HaveMail, 0);
}

// ---- The open mail ----

void MailBoxWindow::OnClickMail(const Ref<MailboxListItem>& item) { OpenDetailPopUp(item->GetMail()); }

void MailBoxWindow::OpenDetailPopUp(const Shared<MailListData>& mail) {
    Store().curMailID = mail ? mail->mailID : 0;
    if (!mail) return;
    _detailWindow->OpenWindow(mail, Store().isBefore(), Store().isNext());
    _listWindow->SetActive(false);
}

bool MailBoxWindow::CloseDetailPopUp() {
    Store().curMailID = 0;
    if (!_detailWindow->GetObject()->IsActiveSelf()) return false;
    _detailWindow->CloseWindow();
    _listWindow->SetActive(true);
    return true;
}

void MailBoxWindow::Step(int32_t by) {
    const int32_t open = Store().curMailIndex();
    if (const Shared<MailListData> mail = open >= 0 ? Store().GetMailAt(open + by) : nullptr)
        OpenDetailPopUp(mail);
}

// ---- Claiming and deleting ----

bool MailBoxWindow::IsEquipItemReward(const Shared<MailListData>& mail) {
    constexpr GDE_RewardType piece = GDE_RewardType::ItemEquip;
    return mail->eRewardType == piece || mail->eRewardType2 == piece || mail->eRewardType3 == piece;
}

bool MailBoxWindow::CheckFullEquipInventory() {
    const int32_t count = EquipItemMgr::Instance()->GetItemCount();
    const int32_t size = AccountMgr::Instance()->maxInventorySlot();
    if (count < size) return false;
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind<&OnAnswer_Expand>(), Localized("ui_common_notice"),
        Localized("ui_mail_claim_error", {FormatText("{0}/{1}", count, size)}), MessageButtonType::THIRD,
        true, Bind<&OnAnswer_Inventory>(),
        {"ui_btn_start_error_inventory_expand", "", "ui_btn_start_error_inventory_go"});
    return true;
}

void MailBoxWindow::OnClickReward() {
    if (RefuseWhileWaiting()) return;
    const Shared<MailListData> mail = Store().curMailData();
    if (!mail || (IsEquipItemReward(mail) && CheckFullEquipInventory())) return;
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendMailRecv(mail->mailID); },
        Bind<&MailBoxWindow::RecvPacketMailRecv>(this));
}

void MailBoxWindow::RecvPacketMailRecv(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    const Shared<SC_MailRecv> claimed = reply.As<SC_MailRecv>();
    if (claimed->noticeread) return eventUpdateMail.Raise();
    Store().RemoveMailData(claimed->mailidx);
    CloseDetailPopUp();
}

void MailBoxWindow::OnClickMailRecvAll() {
    if (RefuseWhileWaiting()) return;
    switch (Store().GetRecvMailAllState()) {
        case RecvAllState::Empty: return;
        case RecvAllState::NothingToClaim: return Tell("ui_msg_no_mail");
        case RecvAllState::UnreadNotices:
        case RecvAllState::ReadNotices: return Tell("ui_msg_notice_mail");
        case RecvAllState::HasRewards: break;
    }
    const std::vector<uint64_t> serials = Store().GetRecvAllSerialIDS();
    const auto hasPiece = [](uint64_t serial) { return IsEquipItemReward(Store().GetMailData(serial)); };
    if (std::ranges::any_of(serials, hasPiece) && CheckFullEquipInventory()) return;
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendMailRecvAll(serials); },
        Bind<&MailBoxWindow::RecvPacketMailRecvAll>(this));
}

void MailBoxWindow::RecvPacketMailRecvAll(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) Store().RemoveMailDataAll(Entries(reply.As<SC_MailRecvAll>()->mailidxlist));
}

void MailBoxWindow::OnDeleteMail() {
    if (RefuseWhileWaiting()) return;
    if (!Store().curMailData()) return;
    Helper_MsgBox::LocalizeDefault(Bind<&MailBoxWindow::DoDeleteMail>(this, Store().curMailID),
                                   "ui_mail_delete_title", "ui_mail_delete_desc",
                                   MessageButtonType::OK_CANCEL);
}

void MailBoxWindow::DoDeleteMail(uint64_t serial, bool ok) {
    if (ok)
        AwaitReply(
            *this, [=] { QWNetworkMgr::Instance()->SendMailDelete(serial); },
            Bind<&MailBoxWindow::RecvPacketMailDelete>(this));
}

void MailBoxWindow::RecvPacketMailDelete(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) CloseDetailPopUp();
}
