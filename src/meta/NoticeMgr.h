#pragma once

#include <string>
#include <vector>

#include "core/SingletonData.h"
#include "engine/StaticEvent.h"
#include "meta/MissionTypes.h"
#include "meta/NoticeType.h"
#include "ui/WindowType.h"

class NoticeItemData;

// What waits for the player's attention; badges and the notice list show it.
class NoticeMgr : public SingletonData<NoticeMgr> {
public:
    inline static StaticEvent<int32_t> eventOnAddNotice;  // its serial
    inline static StaticEvent<int32_t> eventOnRemoveNotice;

    Shared<NoticeItemData> AddNotice(NoticeType type, int32_t param1, uint64_t actorserialID);
    bool RemoveNotice(NoticeType type, int32_t param1);
    bool RemoveNotice(int32_t noticeID);
    Shared<NoticeItemData> GetNoticeData(int32_t id);
    Shared<NoticeItemData> GetNoticeData(NoticeType type);
    bool isCompleteMissionType(NoticeType type);  // any notice of that kind
    std::string getNoticeLocalizeKey(NoticeType type);

    void DoShortCut(const Shared<NoticeItemData>& data);
    void OpenWindow(WindowType wintype);
    void OpenMissionWin(MissionCategoryType category);
    void FocusActor(uint64_t actorserialID);

    std::vector<Shared<NoticeItemData>> _items;
};
