#include "meta/NoticeMgr.h"

#include "core/NotBuilt.h"

Shared<NoticeItemData> NoticeMgr::AddNotice(NoticeType, int32_t, uint64_t) { return NotBuilt(); }
bool NoticeMgr::RemoveNotice(NoticeType, int32_t) { return NotBuilt(); }
bool NoticeMgr::RemoveNotice(int32_t) { return NotBuilt(); }
void NoticeMgr::OpenWindow(WindowType) { NotBuilt(); }
