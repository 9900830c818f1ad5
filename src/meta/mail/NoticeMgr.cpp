/*
 * Notices for the player are kept in the order they were added, and each can be followed to the
 * window it speaks of. GetNewItem supplies the items, reusing pooled ones under a fresh id, and
 * AddNotice fills them. Removal takes an item out of the list, hands it to RemoveItem and raises
 * an event with its id. DoShortCut picks a window by the notice's type; where that is a hero's
 * window, the hero is selected in ActorDataMgr before it opens.
 */
#include "meta/mail/NoticeMgr.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/tables/MissionTables.h"
#include "meta/missions/MissionMgr.h"
#include "meta/missions/MissionWindow.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum NoticeType;

// By NoticeType.
constexpr const char* textKeys[] = {"",
                                    "ui_alarm_dailymission",
                                    "ui_alarm_achievemission",
                                    "ui_alarm_guidequest",
                                    "ui_alarm_personalstory",
                                    "ui_alarm_dailydungeon",
                                    "ui_alarm_craft",
                                    "ui_alarm_rune",
                                    "ui_alarm_skill",
                                    "ui_alarm_mail",
                                    "ui_alarm_personalmission",
                                    "ui_alarm_weeklymission",
                                    "ui_alarm_equip",
                                    "ui_alarm_equip_rune",
                                    "ui_alarm_explore_complete"};

// Gives the oldest match, as items are added at the end, or null.
template <class Test>
Shared<NoticeItemData> First(const std::vector<Shared<NoticeItemData>>& items, Test test) {
    for (const Shared<NoticeItemData>& item : items)
        if (test(*item)) return item;
    return nullptr;
}

}  // namespace

Shared<NoticeItemData> NoticeItemData::GetNewItem() {
    const Shared<NoticeItemData> item = pools->empty() ? MakeShared<NoticeItemData>() : pools->front();
    if (!pools->empty()) pools->erase(pools->begin());
    item->Reset();
    return item;
}

void NoticeItemData::Reset() {
    // A reused item gets a new id, so an id kept from its earlier use does not find it.
    // _actorserialID is not reset here; AddNotice writes it for each item it takes.
    _serialID = static_cast<int32_t>(TaviUtil::getNextUniqueID());
    _type = None;
    _param1 = 0;
}

bool NoticeItemData::IsMissionNotice(NoticeType type) {
    return type == MissionClear || type == AchieveClear || type == GuideClear ||
           type == PersonalMissionClear || type == WeeklyMissionClear;
}

// ---- The list ----

Shared<NoticeItemData> NoticeMgr::AddNotice(NoticeType type, int32_t param1, uint64_t actorserialID) {
    // Only a notice without a parameter is held to one per type: a second HaveMail with 0 gives
    // null, while the same type added twice with 5 makes two items. The hero's serial is not
    // compared.
    if (param1 == 0 &&
        First(_items, [=](const auto& item) { return item._type == type && item._param1 == 0; }))
        return nullptr;
    const Shared<NoticeItemData> item = _items.emplace_back(NoticeItemData::GetNewItem());
    item->_type = type;
    item->_param1 = param1;
    item->_actorserialID = actorserialID;
    AddNotice(item);
    return item;
}

bool NoticeMgr::RemoveNotice(NoticeType type, int32_t param1) {
    // These three are not removed by type; they go only by their id.
    if (type == UnlockPersonalStory || type == UnlockDailyDungeon || type == EnchantSkillRune) return false;
    const Shared<NoticeItemData> found =
        First(_items, [=](const auto& item) { return item._type == type && item._param1 == param1; });
    return found && RemoveNotice(found->_serialID);
}

bool NoticeMgr::RemoveNotice(int32_t noticeID) {
    const Shared<NoticeItemData> found = GetNoticeData(noticeID);
    if (!found) return false;
    std::erase(_items, found);
    NoticeItemData::RemoveItem(found);
    // The item has left the list by now, so a listener gets the id but GetNoticeData no longer
    // finds it.
    eventOnRemoveNotice.Raise(noticeID);
    return true;
}

Shared<NoticeItemData> NoticeMgr::GetNoticeData(int32_t id) const {
    return First(_items, [=](const auto& item) { return item._serialID == id; });
}

Shared<NoticeItemData> NoticeMgr::GetNoticeData(NoticeType type) const {
    return First(_items, [=](const auto& item) { return item._type == type; });
}

bool NoticeMgr::isCompleteMissionType(NoticeType type) const {
    return static_cast<bool>(GetNoticeData(type));
}

std::string NoticeMgr::getNoticeLocalizeKey(NoticeType type) const {
    // The number of the type is its position in textKeys, so a new type needs its key at the same
    // place: 9 gives ui_alarm_mail. Numbers outside the table give an empty key.
    return ToInt(type) >= 0 && ToInt(type) < std::ssize(textKeys) ? textKeys[ToInt(type)] : "";
}

// ---- Shortcuts ----

void NoticeMgr::DoShortCut(const Shared<NoticeItemData>& data) {
    // A shortcut taken while another window is on its way is dropped, not kept for later.
    if (!data || UIMgr::Instance()->IsWindowOnItsWay()) return;
    switch (data->_type) {
        case MissionClear: return OpenMissionWin(MissionCategoryType::dailyMission);
        case WeeklyMissionClear: return OpenMissionWin(MissionCategoryType::week);
        case AchieveClear: return OpenMissionWin(MissionCategoryType::achieve);
        case GuideClear: return UIMgr::Instance()->OpenHere(SubWindowType::guideWindow);
        case UnlockDailyDungeon: return OpenWindow(WindowType::selectBattle);
        case CompleteCraft: return OpenWindow(WindowType::smithyWindow);
        case HaveMail: return OpenWindow(WindowType::mailbox);
        case ExploreComplete: return OpenWindow(WindowType::Explore);
        case EnchantSkillRune:
            BattleDataMgr::Instance()->InitTowerLevel();
            return OpenWindow(WindowType::combatPrepare);
        case UnlockPersonalStory: return OpenHeroInfo(GameDB::ActorID_Mark);
        // The parameter is the id of a personal mission, whose row names the hero; without a row
        // it falls back to ActorID_Mark.
        case PersonalMissionClear: {
            const DataRef<GDS_PersonalMission> row = GameDB::Instance()->FindPersonalMission(data->_param1);
            return OpenHeroInfo(row ? row->ActorID : GameDB::ActorID_Mark);
        }
        case CanLearnSkill: return OpenHeroSubWindow(data->_actorserialID, SubWindowType::SkillTalent);
        case CanEquipItem: return OpenHeroSubWindow(data->_actorserialID, SubWindowType::ItemEquipInven);
        case CanEquipRune: return FocusActor(data->_actorserialID);
        case None: return;
    }
}

void NoticeMgr::OpenWindow(WindowType wintype) { UIMgr::Instance()->OpenHereOrInLobby(wintype); }

void NoticeMgr::OpenMissionWin(MissionCategoryType category) {
    // Chosen first, so that the category is in place both for a window that opens now and for one
    // already open, which is only told to refresh its tab.
    MissionMgr::Instance()->selectMissionCategoryType = category;
    const Ref<UIMgr> windows = UIMgr::Instance();
    if (!windows->IsActiveWindow(WindowType::mission)) return OpenWindow(WindowType::mission);
    if (const auto window = RefCast<MissionWindow>(windows->GetWindowUI(WindowType::mission)))
        window->UpdateCategoryTab(true);
}

void NoticeMgr::FocusActor(uint64_t actorserialID, SubWindowType tab) {
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    heroes->SetSelectedActorData(heroes->FindActor(actorserialID));
    UIMgr::Instance()->OpenHereOrInLobby(WindowType::actorInfo, tab);
}

void NoticeMgr::OpenHeroSubWindow(uint64_t actorserialID, SubWindowType type) {
    // While KnowsHeroTabs is false, the hero's window is asked for with none instead of the wanted
    // tab.
    FocusActor(actorserialID, TutorialMgr::Instance()->KnowsHeroTabs() ? type : SubWindowType::none);
}

// Takes the hero's table id and turns it into the serial that FocusActor works with; 0 is passed
// on when no such hero is found.
void NoticeMgr::OpenHeroInfo(int32_t actorID) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActorDataByActorID(actorID);
    FocusActor(hero ? hero->actorSerialID() : 0);
}
