#pragma once

#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/world/StaticEvent.h"

class MailListData;
struct SC_MailList;

// The mailbox.
class MailDataMgr : public SingletonComponent<MailDataMgr> {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventMailListUpdate;
    inline static StaticEvent<> eventNewMail;
    inline static StaticEvent<> eventNoneMail;

    void InitMailList();  // asks for the mails newer than the last
    void Recv_MainList(const Shared<SC_MailList>& reply);
    void TryMailList();
    void SendMailListUpate();
    void SendNewMail(bool isMessageBox);
    void SendNonMail();

    bool IsExpireTime(int32_t expireTime);  // false once it has expired
    bool CheckExpireTime_Mail(int32_t index);
    bool CheckExpireTime_MailList();
    void RemoveMailDataIndex(int32_t index);
    void RemoveMailData(uint64_t id);
    void RemoveMailDataAll(const std::vector<uint64_t>& ids);
    void NoticeReadMailData(uint64_t id);
    Shared<MailListData> GetMailData(uint64_t serial);
    std::vector<uint64_t> GetRecvAllSerialIDS();
    bool GetRecvMailAllState();

    bool isNewMail = false;
    int64_t vipRewardDate = 0;  // in ticks: when a subscription last gave its daily gift

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
