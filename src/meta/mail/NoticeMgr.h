#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"
#include "meta/mail/NoticeType.h"
#include "meta/missions/MissionTypes.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

// One thing that waits. After its removal the object comes back as another notice: keep the serial instead.
class NoticeItemData {
public:
    static Shared<NoticeItemData> GetNewItem();
    static void RemoveItem(const Shared<NoticeItemData>& item) { pools->push_back(item); }
    static bool IsMissionNotice(NoticeType type);
    void Reset();

    int32_t _serialID = 0;
    NoticeType _type = NoticeType::None;
    int32_t _param1 = 0;          // the mission, the smithy's slot or the expedition
    uint64_t _actorserialID = 0;  // the hero whom it is about

private:
    inline static Lasting<std::vector<Shared<NoticeItemData>>> pools;
};

// What waits for the player's attention; badges and the notice list show it. Whoever knows of such a thing
// adds it and takes it away. Nothing is stored: the login fills it anew.
class NoticeMgr : public SingletonData<NoticeMgr> {
public:
    // With its serial, after the list has changed.
    inline static StaticEvent<int32_t> eventOnAddNotice;
    inline static StaticEvent<int32_t> eventOnRemoveNotice;

    // Empty for a second one of a kind with the parameter 0; others may stand twice.
    Shared<NoticeItemData> AddNotice(NoticeType type, int32_t param1, uint64_t actorserialID);
    void AddNotice(const Shared<NoticeItemData>& data) { eventOnAddNotice.Raise(data->_serialID); }
    bool RemoveNotice(NoticeType type, int32_t param1);  // the first
    bool RemoveNotice(int32_t noticeID);
    Shared<NoticeItemData> GetNoticeData(int32_t id) const;
    Shared<NoticeItemData> GetNoticeData(NoticeType type) const;
    bool isCompleteMissionType(NoticeType type) const;        // any notice of that kind
    std::string getNoticeLocalizeKey(NoticeType type) const;  // with "_desc" the longer text

    // Leads to where the notice is dealt with, through the lobby if need be.
    void DoShortCut(const Shared<NoticeItemData>& data);
    void OpenWindow(WindowType wintype);
    void OpenMissionWin(MissionCategoryType category);
    void FocusActor(uint64_t actorserialID, SubWindowType tab = SubWindowType::none);

    std::vector<Shared<NoticeItemData>> _items;  // oldest first

private:
    void OpenHeroInfo(int32_t actorID);
    void OpenHeroSubWindow(uint64_t actorserialID, SubWindowType type);
};
