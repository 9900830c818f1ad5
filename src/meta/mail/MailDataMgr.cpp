/*
 * Server replies fill a list of shared mails. Replies, batch removals and read marks are announced
 * through static events that carry no data, so listeners read the list again. A mail's id is
 * turned into a position by IndexOf at the time of use, because positions shift whenever a mail is
 * removed. Claimed and expired mails both leave through RemoveMailDataIndex, which also records
 * them in gainDataList.
 */
#include "meta/mail/MailDataMgr.h"

#include <algorithm>

#include "meta/mail/MailListData.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/packets/MissionPackets.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(MailDataMgr, SingletonComponent<MailDataMgr>, FIELDS())

void MailDataMgr::ReleaseInstance() {
    mailDataListArray = {};
    gainDataList.clear();
    eventMailListUpdate.Clear();
    eventNewMail.Clear();
    eventNoneMail.Clear();
}

void MailDataMgr::InitMailList() { QWNetworkMgr::Instance()->SendMailList(lastRecvMailSerialID()); }

void MailDataMgr::Recv_MainList(const Shared<SC_MailList>& reply) {
    if (!reply) return;
    for (const Shared<ServerDefMail>& mail : Entries(reply->maillist)) {
        // A mailbox that is opened again before the first answer asks for the same mails.
        if (!mail || GetMailData(mail->mailidx)) continue;
        mailDataListArray[0].emplace_back(MakeShared<MailListData>())->SetData(*mail);
        // The highest id is kept whatever the order of the entries: after 7, 9 and 8 it stays 9,
        // and InitMailList sends that number.
        _last_recv_mail_serialID = std::max(_last_recv_mail_serialID, mail->mailidx);
    }
    SendMailListUpate();
}

void MailDataMgr::TryMailList() {
    if (!IsElapseTime(_elapseTime, 1)) return;
    _elapseTime = ServerTime::Instance()->Now().GetTicks();
    SendMailListUpate();
}

void MailDataMgr::SendMailListUpate() {
    eventMailListUpdate.Raise();
    isNewMail = false;
}

void MailDataMgr::SendNewMail(bool isMessageBox) {
    if (isMessageBox) Helper_MsgBox::LocalizeDefault({}, "msgbox_mail_purchase", "msgbox_mail_purchase_desc");
    eventNewMail.Raise();
    // Set after the event, so a listener that calls SendMailListUpate cannot clear the flag for
    // this mail.
    isNewMail = true;
}

// ---- Expiry and removal ----

// Whole hours are not looked at.
bool MailDataMgr::IsElapseTime(int64_t ticks, int32_t minute) {
    const DateTime span(ServerTime::Instance()->Now().GetTicks() - ticks);
    return span.GetMinute() >= minute && span.GetSecond() > 0;
}

// A mail whose time equals the current one has already expired: 1000 against 1000 gives false.
bool MailDataMgr::IsExpireTime(int32_t expireTime) {
    return expireTime > ServerTime::Instance()->GetCurrTime();
}

// An index outside the list also gives true, so true does not prove that a mail is there.
bool MailDataMgr::CheckExpireTime_Mail(int32_t index) {
    const Mail mail = GetMailAt(index);
    if (!mail || IsExpireTime(mail->expireTime)) return true;
    RemoveMailDataIndex(index);
    return false;
}

bool MailDataMgr::CheckExpireTime_MailList() {
    // A removal moves the next mail into the same index, so the index advances only past a mail
    // that stays.
    for (int32_t index = 0; index < curMailListCount();)
        if (CheckExpireTime_Mail(index)) ++index;
    return true;
}

// Raises only eventNoneMail, and that when the last mail goes; other removals are left for the
// caller to announce.
void MailDataMgr::RemoveMailDataIndex(int32_t index) {
    const Mail mail = GetMailAt(index);
    if (!mail) return;
    AddGainData(mail);
    curMailList().erase(curMailList().begin() + index);
    if (!curMailList().empty()) return;
    isNewMail = false;
    SendNonMail();
}

void MailDataMgr::RemoveMailDataAll(const std::vector<uint64_t>& ids) {
    gainDataList.clear();
    // Each id is looked up afresh, since the erase before it may have moved the positions. An id
    // no longer listed gives -1 and is passed over.
    for (const uint64_t id : ids) RemoveMailDataIndex(IndexOf(id));
    SendMailListUpate();
}

void MailDataMgr::NoticeReadMailData(uint64_t id) {
    const Mail mail = GetMailData(id);
    if (!mail) return;
    // Meant for notices: a package keeps its product in this field.
    mail->param = 1;
    SendMailListUpate();
}

void MailDataMgr::AddGainData(const Mail& mail) {
    if (!mail) return;
    const auto same = std::ranges::find_if(gainDataList, [&](const Mail& held) {
        return held->eRewardType == mail->eRewardType && held->rewardID == mail->rewardID &&
               held->rewardCount == mail->rewardCount;
    });
    if (same == gainDataList.end())
        gainDataList.push_back(mail);
    else
        (*same)->rewardCount += mail->rewardCount;
}

// ---- Questions ----

int32_t MailDataMgr::IndexOf(uint64_t serial) {
    const Mails& list = curMailList();
    const auto found = std::ranges::find(list, serial, [](const Mail& mail) { return mail->mailID; });
    return serial == 0 || found == list.end() ? -1 : static_cast<int32_t>(found - list.begin());
}

MailDataMgr::Mail MailDataMgr::GetMailAt(int32_t index) {
    return index >= 0 && index < curMailListCount() ? curMailList()[static_cast<size_t>(index)] : nullptr;
}

std::vector<uint64_t> MailDataMgr::GetRecvAllSerialIDS() {
    std::vector<uint64_t> serials;
    for (const Mail& mail : curMailList())
        if (mail->IsReward()) serials.push_back(mail->mailID);
    return serials;
}

// The order decides: one claimable mail hides any number of unread notices.
MailDataMgr::RecvAllState MailDataMgr::GetRecvMailAllState() {
    if (curMailList().empty()) return RecvAllState::Empty;
    if (!GetRecvAllSerialIDS().empty()) return RecvAllState::HasRewards;
    const auto isUnread = [](const Mail& mail) { return mail->IsNotice() && mail->param == 0; };
    return std::ranges::any_of(curMailList(), isUnread) ? RecvAllState::UnreadNotices
                                                        : RecvAllState::ReadNotices;
}
