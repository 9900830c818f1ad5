#include "meta/MailDataMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MailDataMgr, SingletonComponent<MailDataMgr>, FIELDS())

void MailDataMgr::InitMailList() { NotBuilt(); }

void MailDataMgr::Recv_MainList(const Shared<SC_MailList>&) { NotBuilt(); }

void MailDataMgr::TryMailList() { NotBuilt(); }

void MailDataMgr::SendMailListUpate() { NotBuilt(); }

void MailDataMgr::SendNewMail(bool) { NotBuilt(); }

void MailDataMgr::SendNonMail() { NotBuilt(); }

bool MailDataMgr::IsExpireTime(int32_t) {
    NotBuilt();
    return false;
}

bool MailDataMgr::CheckExpireTime_Mail(int32_t) {
    NotBuilt();
    return false;
}

bool MailDataMgr::CheckExpireTime_MailList() {
    NotBuilt();
    return false;
}

void MailDataMgr::RemoveMailDataIndex(int32_t) { NotBuilt(); }

void MailDataMgr::RemoveMailData(uint64_t) { NotBuilt(); }

void MailDataMgr::RemoveMailDataAll(const std::vector<uint64_t>&) { NotBuilt(); }

void MailDataMgr::NoticeReadMailData(uint64_t) { NotBuilt(); }

Shared<MailListData> MailDataMgr::GetMailData(uint64_t) {
    NotBuilt();
    return {};
}

std::vector<uint64_t> MailDataMgr::GetRecvAllSerialIDS() {
    NotBuilt();
    return {};
}

bool MailDataMgr::GetRecvMailAllState() {
    NotBuilt();
    return false;
}

void MailDataMgr::AwakeInstance() {}

bool MailDataMgr::InitInstance() { return true; }

void MailDataMgr::ReleaseInstance() {}
