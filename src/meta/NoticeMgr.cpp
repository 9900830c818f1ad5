#include "meta/NoticeMgr.h"

#include "core/NotBuilt.h"

Shared<NoticeItemData> NoticeMgr::AddNotice(NoticeType, int32_t, uint64_t) {
    NotBuilt();
    return {};
}

bool NoticeMgr::RemoveNotice(NoticeType, int32_t) {
    NotBuilt();
    return false;
}

bool NoticeMgr::RemoveNotice(int32_t) {
    NotBuilt();
    return false;
}

Shared<NoticeItemData> NoticeMgr::GetNoticeData(int32_t) {
    NotBuilt();
    return {};
}

Shared<NoticeItemData> NoticeMgr::GetNoticeData(NoticeType) {
    NotBuilt();
    return {};
}

bool NoticeMgr::isCompleteMissionType(NoticeType) {
    NotBuilt();
    return false;
}

std::string NoticeMgr::getNoticeLocalizeKey(NoticeType) {
    NotBuilt();
    return {};
}

void NoticeMgr::DoShortCut(const Shared<NoticeItemData>&) { NotBuilt(); }

void NoticeMgr::OpenWindow(WindowType) { NotBuilt(); }

void NoticeMgr::OpenMissionWin(MissionCategoryType) { NotBuilt(); }

void NoticeMgr::FocusActor(uint64_t) { NotBuilt(); }
