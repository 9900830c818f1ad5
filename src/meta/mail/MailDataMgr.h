#pragma once

#include <array>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"

class MailListData;
struct SC_MailList;

// The game's copy of the mailbox, in the server's order, and which mail is open. Replies change it, and mails leave
// it when they expire; the mailbox's window follows its events.
class MailDataMgr : public SingletonComponent<MailDataMgr> {
    DESCRIBED_COMPONENT
public:
    using Mail = Shared<MailListData>;
    using Mails = std::vector<Mail>;
    enum class RecvAllState : int32_t { HasRewards = 0, Empty, NothingToClaim, UnreadNotices, ReadNotices };

    inline static StaticEvent<> eventMailListUpdate;
    inline static StaticEvent<> eventNewMail;
    inline static StaticEvent<> eventNoneMail;

    // ---- The list ----

    void InitMailList();  // asks for the mails newer than the last
    void Recv_MainList(const Shared<SC_MailList>& reply);
    void TryMailList();  // announces it again about once a minute
    void SendMailListUpate();
    void SendNewMail(bool isMessageBox);
    void SendNonMail() { eventNoneMail.Raise(); }

    static bool IsElapseTime(int64_t ticks, int32_t minute);
    static bool IsExpireTime(int32_t expireTime);  // false once it has expired
    bool CheckExpireTime_Mail(int32_t index);      // false: it had expired, and is gone now
    bool CheckExpireTime_MailList();
    void RemoveMailDataIndex(int32_t index);
    void RemoveMailData(uint64_t id) { RemoveMailDataAll({id}); }
    void RemoveMailDataAll(const std::vector<uint64_t>& ids);
    void NoticeReadMailData(uint64_t id);
    void AddGainData(const Mail& mail);

    // ---- Questions, about the current tab ----

    Mails& curMailList() { return mailDataListArray.at(static_cast<size_t>(curToggleIndex)); }
    int32_t curMailListCount() { return static_cast<int32_t>(curMailList().size()); }
    int32_t curMailIndex() { return IndexOf(curMailID); }  // -1: none is open
    Mail curMailData() { return GetMailData(curMailID); }
    bool isBefore() { return curMailIndex() >= 0 && curMailIndex() + 1 < curMailListCount(); }
    bool isNext() { return curMailIndex() > 0; }
    uint64_t lastRecvMailSerialID() const { return _last_recv_mail_serialID; }
    Mail GetMailData(uint64_t serial) { return GetMailAt(IndexOf(serial)); }
    Mail GetMailAt(int32_t index);                // empty outside the list
    std::vector<uint64_t> GetRecvAllSerialIDS();  // of all but the notices
    RecvAllState GetRecvMailAllState();
    bool IsMailList(int32_t index) const { return index == 0 && !mailDataListArray[0].empty(); }
    static bool IsGainListRewardType(GDE_RewardType) { return true; }
    static bool IsAllow_RecvAllMail_By_RewardType(GDE_RewardType) { return true; }
    static bool IsSumValue(GDE_RewardType) { return false; }
    static bool IsMailListGachaType() { return false; }

    bool isNewMail = false;
    Mails gainDataList;  // what the last claim took out of the list
    uint64_t curMailID = 0;
    int32_t curToggleIndex = 0;
    int64_t vipRewardDate = 0;  // in ticks: when a subscription last gave its daily gift

protected:
    void ReleaseInstance() override;

private:
    int32_t IndexOf(uint64_t serial);

    std::array<Mails, 1> mailDataListArray;  // by tab
    int64_t _elapseTime = 0;                 // in ticks: when the list was last announced by the clock
    uint64_t _last_recv_mail_serialID = 0;
};
