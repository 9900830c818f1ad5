/*
 * Shows the mission lists by category, with their counters and the button that claims everything.
 * A tab click stores the category in MissionMgr, then SetActiveScroll switches the panel, renews
 * the counter and has the list sorted and refreshed. The scroll lists ask back for each row by
 * index, so Init must have bound the row fillers before. Daily and weekly rows are read from
 * MissionMgr's own lists, while achievements and personal missions are read from copies kept here.
 */
#include "meta/missions/MissionItemGroup.h"

#include <algorithm>

#include "data/GameDB.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/bar/TopMenuBar.h"
#include "meta/missions/MissionComparers.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/lists/ScrollContent_Slots.h"
#include "ui/localize/LocalizeString.h"
#include "ui/localize/TextWidgets.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MissionItemGroup, Component,
                   FIELDS(ItemGroup, _dailyScrollContent, _weeklyScrollContent, _achieveScrollContent,
                          _personalScrollContent, _txtCurProgressing, _nextMissionInfo,
                          _missionResetRemainedTime, _nextMissionText, _dailyMissionMaxText, allRecvImage,
                          ableSprite, disableSprite, defaultCategory),
                   OPERATIONS(OnClickRecvAllReward))

namespace {

using Missions = MissionMgr::Missions;

// A negative comparison puts the left mission first, and equal ones keep their order, so rows do
// not jump about on a refresh. The missions are dereferenced, so the list must hold no null.
template <class Comparer> void Sort(Missions& list) {
    std::ranges::stable_sort(
        list, [](const auto& left, const auto& right) { return Comparer::Compare(*left, *right) < 0; });
}

// A group may lack some of the lists, in which case there is nothing to refresh.
void Refresh(const Ref<ScrollContent_MissionItem>& list, size_t rows) {
    if (list) list->TryListUpdate(static_cast<int32_t>(rows));
}

// An index outside the list leaves the row as it was; it is not emptied.
void Fill(MissionItem& row, const Missions& list, int32_t index) {
    if (index >= 0 && index < std::ssize(list)) row.Init(list[static_cast<size_t>(index)]);
}

// Of the three tabs.
Missions ListOf(MissionCategoryType category) {
    // Returns a copy, so sorting the result leaves MissionMgr's order alone. The missions
    // themselves are shared, and a change to one is seen everywhere. Personal missions and None
    // give an empty list.
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    switch (category) {
        case MissionCategoryType::dailyMission: return missions->_dailyMissions;
        case MissionCategoryType::week: return missions->_weeklyMissions;
        case MissionCategoryType::achieve: return missions->_achieveMissions;
        default: return {};
    }
}

// Serves both the state of the claim button and the request that is sent, so the two follow the
// same rule.
std::vector<int32_t> ClaimableIDs(MissionCategoryType category) {
    std::vector<int32_t> ids;
    for (const Shared<MissionData>& mission : ListOf(category))
        if (mission->IsCanReqReward()) ids.push_back(mission->GetID());
    return ids;
}

int32_t PercentEnded(const Missions& list) {
    const auto ended =
        std::ranges::count_if(list, [](const auto& mission) { return mission->IsCompleteEnd(); });
    // An empty list would divide by zero and gives 0 instead. With one of three ended, 100 / 3 is
    // rounded to 33.
    return list.empty() ? 0
                        : Math::RoundToInt(static_cast<float>(ended * 100) / static_cast<float>(list.size()));
}

// The daily list turns the button on, the weekly and achievement lists turn it off. The personal
// list leaves it as it was.
void ShowHelpButton(bool on) {
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu) Helper_UI::SetActive(bar->_helpBtn, on);
}

}  // namespace

void MissionItemGroup::OnEnable() {
    // A claim only sends a request, so this event is what brings the lists up to date after a
    // reward is received.
    Listen(MissionMgr::eventReceiveReward, Bind<&MissionItemGroup::OnReceiveReward>(this));
    Listen(MissionMgr::onAddDailyMission, Bind<&MissionItemGroup::OnAddDailyMission>(this));
    Listen(MissionMgr::onDeleteDailyMission, Bind<&MissionItemGroup::OnDeleteDailyMission>(this));
    Listen(MissionMgr::onAddWeeklyMission, Bind<&MissionItemGroup::OnAddWeeklyMission>(this));
    Listen(MissionMgr::onAddAchieveMission, Bind<&MissionItemGroup::OnAddAchieveMission>(this));
    Listen(MissionMgr::onDeleteAchieveMission, Bind<&MissionItemGroup::OnDeleteAchieveMission>(this));
    Listen(MissionMgr::onAddPersonalMission, Bind<&MissionItemGroup::OnAddPersonalMission>(this));
}

void MissionItemGroup::Init() {
    // The filler is assigned, which replaces an earlier one if Init runs again. Lists that the
    // group lacks are skipped.
    const auto bind = [](const Ref<ScrollContent_MissionItem>& list, const auto& filler) {
        if (list) list->eventItemUpdate = filler;
    };
    bind(_dailyScrollContent, Bind<&MissionItemGroup::OnScrollUpdateDailyMissionListItem>(this));
    bind(_weeklyScrollContent, Bind<&MissionItemGroup::OnScrollUpdateWeeklyMissionListItem>(this));
    bind(_achieveScrollContent, Bind<&MissionItemGroup::OnScrollUpdateAchieveMissionListItem>(this));
    bind(_personalScrollContent, Bind<&MissionItemGroup::OnScrollUpdatePersonalMissionListItem>(this));
}

void MissionItemGroup::OnReceiveReward(Mission) {
    // A claimed mission may change its place in the order as well as the counter and the claim
    // button, so both are redone in full, whichever mission it was.
    UpdateScrollMissionData();
    InitCurProgressingCount();
}

// ---- The category ----

MissionCategoryType MissionItemGroup::ShownCategory() const {
    // A category set on the component wins over the chosen tab, so such a group keeps showing its
    // own list whatever tab is stored in MissionMgr.
    return defaultCategory != MissionCategoryType::None ? defaultCategory
                                                        : MissionMgr::Instance()->selectMissionCategoryType;
}

void MissionItemGroup::OnClickToggle(int32_t _prev_index, int32_t _cur_index, Ref<ToggleGroupUI> _groupUI) {
    SetToggle(_prev_index, _cur_index, _groupUI, true);
}

void MissionItemGroup::SetToggle(int32_t, int32_t _cur_index, Ref<ToggleGroupUI>, bool) {
    // The toggle's index is taken as the category's number, so the toggles must stand in the order
    // of MissionCategoryType. It is stored before SetActiveScroll, which reads it back through
    // ShownCategory.
    MissionMgr::Instance()->selectMissionCategoryType = MissionCategoryType(_cur_index);
    MissionMgr::Instance()->AddClearNewMarkTab(MissionCategoryType(_cur_index));
    SetActiveScroll();
}

void MissionItemGroup::SetActiveScroll() {
    // Panels are indexed by category number, except that personal missions use panel 0. A number
    // past the last panel switches all of them off.
    const int32_t panel =
        ShownCategory() == MissionCategoryType::personalMission ? 0 : ToInt(ShownCategory());
    for (size_t i = 0; i < ItemGroup.size(); ++i)
        Helper_UI::SetActive(ItemGroup[i], std::cmp_equal(i, panel));
    InitCurProgressingCount();
    UpdateScrollMissionData();
}

void MissionItemGroup::InitCurProgressingCount() {
    const MissionCategoryType category = ShownCategory();
    const Missions list = ListOf(category);
    switch (category) {
        case MissionCategoryType::dailyMission: {
            // Event missions take no slot: with six daily missions, two of them events, the
            // counter shows 4 of the maximum.
            const auto events =
                std::ranges::count_if(list, [](const auto& mission) { return mission->IsEventMission(); });
            Helper_UI::SetKey(_txtCurProgressing, "ui_mission_daily_accept",
                              {FormatText("{0}/{1}", static_cast<int32_t>(std::ssize(list) - events),
                                          GameDB::MaxMissionCount)});
            break;
        }
        case MissionCategoryType::week: Helper_UI::SetKey(_txtCurProgressing, ""); break;
        case MissionCategoryType::achieve:
            Helper_UI::SetKey(_txtCurProgressing, "ui_mission_achieve_accept",
                              {std::to_string(PercentEnded(list))});
            break;
        // Personal missions have neither a counter nor a joint claim, so the text, the flag and
        // the button image stay untouched.
        default: return;
    }
    // Remembered for OnClickRecvAllReward, which tells the player when there is nothing to claim.
    _bDisableRecvAllReward = ClaimableIDs(category).empty();
    SetAllRecvbtn(!_bDisableRecvAllReward);
}

// Only the picture changes. The button still takes clicks, and so can answer with a message.
void MissionItemGroup::SetAllRecvbtn(bool isAble) {
    if (allRecvImage) allRecvImage->SetSprite(isAble ? ableSprite : disableSprite);
}

// ---- The lists ----

void MissionItemGroup::UpdateScrollMissionData() {
    // Both hints are switched off first, because only some of the lists bring them back and the
    // last tab's would otherwise remain.
    Helper_UI::SetActive(_nextMissionInfo, false);
    Helper_UI::SetActive(_dailyMissionMaxText, false);
    switch (ShownCategory()) {
        case MissionCategoryType::dailyMission: return ShowDailyList();
        case MissionCategoryType::week: return ShowWeeklyList();
        case MissionCategoryType::achieve: return ShowAchieveList();
        case MissionCategoryType::personalMission: return ShowPersonalList();
        default: return;
    }
}

void MissionItemGroup::ShowDailyList() {
    // A reference, because the rows are later fetched from MissionMgr by index. Sorting a copy
    // would leave them in the old order.
    Missions& list = MissionMgr::Instance()->_dailyMissions;
    Sort<MissionDataComparer>(list);
    // The number of rows is the number of slots and not of missions, so free slots get a row too.
    Refresh(_dailyScrollContent, static_cast<size_t>(GameDB::MaxMissionCount));
    ShowNextReset(ServerTime::Instance()->GetRemainedSecondToNextDay(), "ui_mission_daily_next");
    ShowHelpButton(true);
    if (std::ssize(list) == GameDB::MaxMissionCount)
        Helper_UI::SetText(_dailyMissionMaxText, Localized("ui_mission_daily_full_slot",
                                                           {std::to_string(GameDB::MaxMissionCount)}));
}

void MissionItemGroup::ShowWeeklyList() {
    Missions& list = MissionMgr::Instance()->_weeklyMissions;
    Sort<MissionDataComparer>(list);
    // Weekly missions have no fixed slots, so there are as many rows as missions.
    Refresh(_weeklyScrollContent, list.size());
    ShowNextReset(ServerTime::Instance()->GetRemainedSecToNextMonday(), "ui_mission_weekly_over");
    ShowHelpButton(false);
}

void MissionItemGroup::ShowAchieveList() {
    // The rows read this sorted copy, so it must be taken anew whenever the achievements change;
    // MissionMgr's own order is kept.
    _registeredAchieves = ListOf(MissionCategoryType::achieve);
    Sort<MissionDataComparer>(_registeredAchieves);
    Refresh(_achieveScrollContent, _registeredAchieves.size());
    ShowHelpButton(false);
}

void MissionItemGroup::ShowPersonalList() {
    // Cleared before the hero is looked up. With no hero selected, the missions of the previous
    // one can then no longer reach a row or ClearNewMarks.
    _personalActorMission.clear();
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    if (!hero) return;
    // MissionMgr holds the personal missions of different heroes together, so those of the
    // selected hero are picked out here.
    for (const Mission& mission : MissionMgr::Instance()->_personalMissions)
        if (mission->GetPersonalMissionScript()->ActorID == hero->actorID())
            _personalActorMission.push_back(mission);
    Sort<PersonalMissionDataComparer>(_personalActorMission);
    Refresh(_personalScrollContent, _personalActorMission.size());
}

void MissionItemGroup::ShowNextReset(int32_t seconds, const std::string& key) {
    // UpdateScrollMissionData has just hidden this block, so each list with a reset time has to
    // switch it on again.
    Helper_UI::SetActive(_nextMissionInfo, true);
    if (_missionResetRemainedTime) _missionResetRemainedTime->Init(static_cast<float>(seconds));
    Helper_UI::Write(_nextMissionText, Localized(key));
}

void MissionItemGroup::OnScrollUpdateDailyMissionListItem(int32_t _item_index, Ref<MissionItem> _instance) {
    // The index counts slots and may lie past the last mission. If MissionMgr then gives none,
    // Init empties the row.
    _instance->Init(MissionMgr::Instance()->GetDailyMissionDataWithIndex(_item_index));
}

void MissionItemGroup::OnScrollUpdateWeeklyMissionListItem(int32_t _item_index, Ref<MissionItem> _instance) {
    _instance->Init(MissionMgr::Instance()->GetWeeklyMissionDataWithIndex(_item_index));
}

void MissionItemGroup::OnScrollUpdateAchieveMissionListItem(int32_t _item_index, Ref<MissionItem> _instance) {
    // The index belongs to the sorted copy from ShowAchieveList, so the row must be filled from
    // that and not from MissionMgr.
    Fill(*_instance, _registeredAchieves, _item_index);
}

void MissionItemGroup::OnScrollUpdatePersonalMissionListItem(int32_t _item_index,
                                                             Ref<MissionItem> _instance) {
    Fill(*_instance, _personalActorMission, _item_index);
}

void MissionItemGroup::ClearNewMarks(MissionCategoryType category) {
    // Achievements and personal missions lose their mark only if they are in the copies made for
    // display, so a list not yet shown keeps its marks. The loop runs over a temporary list, but
    // its missions are shared, so the change reaches MissionMgr's too.
    for (const Mission& mission : category == MissionCategoryType::personalMission ? _personalActorMission
                                  : category == MissionCategoryType::achieve       ? _registeredAchieves
                                                                                   : ListOf(category))
        mission->SetIsNew(false);
}

void MissionItemGroup::OnClickRecvAllReward() {
    if (RefuseWhileWaiting()) return;
    if (_bDisableRecvAllReward) return Tell("ui_msg_mission_no_completed");
    const MissionCategoryType category = MissionMgr::Instance()->selectMissionCategoryType;
    // Collected afresh, since the flag dates from the last redraw and missions may have changed
    // since then.
    const std::vector<int32_t> ids = ClaimableIDs(category);
    if (ids.empty()) return;
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    // Each category has its own request, which carries all ids at once. Nothing is marked as
    // claimed here; the lists are redrawn when the reward event arrives.
    if (category == MissionCategoryType::achieve) network->SendAchieveRewardAll(ids);
    if (category == MissionCategoryType::week) network->SendMissionWeeklyRewardAll(ids);
    if (category == MissionCategoryType::dailyMission) network->SendMissionDailyRewardAll(ids);
}
