#include "meta/mail/MailDataMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MailDataMgr, SingletonComponent<MailDataMgr>, FIELDS())

void MailDataMgr::Recv_MainList(const Shared<SC_MailList>&) { NotBuilt(); }
void MailDataMgr::RemoveMailData(uint64_t) { NotBuilt(); }
void MailDataMgr::RemoveMailDataAll(const std::vector<uint64_t>&) { NotBuilt(); }
void MailDataMgr::NoticeReadMailData(uint64_t) { NotBuilt(); }

void MailDataMgr::AwakeInstance() {}

bool MailDataMgr::InitInstance() { return true; }

void MailDataMgr::ReleaseInstance() {}
