/*
 * Keeps the player's missions in one list per kind and brings them in line with the server's
 * records. A record's id is looked up in the game tables, its mission is found or created, the
 * progress is taken over, and chained kinds get their earlier steps filled in as finished. Reward
 * replies mark a mission as ended, show the reward and raise events for listeners. Missions are
 * shared objects, so the trophy list and the current guide step point at the same entries as the
 * main lists.
 */
#include "meta/missions/MissionMgr.h"

#include <algorithm>
#include <set>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "lobby/LobbyMgr.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/packets/ServerRecords.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

// The lists; what the game reports stands in MissionMgr_Progress.cpp.

DESCRIBE_COMPONENT(MissionMgr, SingletonComponent<MissionMgr>, FIELDS())

namespace {

using Mission = MissionMgr::Mission;
using Missions = MissionMgr::Missions;

// Answers an iterator so that callers can erase the entry or cut the list there; end() stands for
// an unknown id.
Missions::iterator Search(Missions& list, int32_t id) {
    return std::ranges::find(list, id, [](const Mission& mission) { return mission->GetID(); });
}

Mission Find(Missions& list, int32_t id) {
    const auto found = Search(list, id);
    return found == list.end() ? nullptr : *found;
}

// Reuses a listed mission, so other holders of the pointer see the new progress too. The extra
// arguments matter only on creation: a known achievement keeps the trophy flag it was made with.
template <class Data, class Row, class... More>
Mission FindOrAdd(Missions& list, const DataRef<Row>& row, More... more) {
    const Mission known = Find(list, row->ID);
    return known ? known : list.emplace_back(MakeShared<Data>(row, more...));
}

// The claimed flag outranks the count, and reaching the required count is enough. With 5 required,
// a count of 3 gives New or InProgress depending on isnew, and 5 gives CompleteBadge; with
// isreward set, both give End.
template <class Record> void TakeProgress(MissionData& mission, const Record& record) {
    if (record.isreward != 0)
        mission.SetState(MissionState::End, false);
    else if (record.count < mission.GetMissionCount())
        mission._state = record.isnew == 1 ? MissionState::New : MissionState::InProgress;
    else
        mission.SetState(MissionState::CompleteBadge, !mission.IsPersonalMission());
    mission._count = record.count;
}

void Finish(MissionData& mission) {
    mission._count = mission.GetMissionCount();
    mission.SetState(MissionState::End, false);
}

// Answers the first earlier step that was listed already, if any.
template <class Data, auto Previous, class... More>
Mission AddPrevious(Missions& list, int32_t id, More... more) {
    // Walks back from id and appends each unlisted step as finished. If step 3 of a chain arrives
    // first, 2 and 1 are appended after it; when step 4 comes later, the walk meets 3 at once and
    // stops. The starting step must be listed already, so that a chain looping in the tables also
    // ends at a known id.
    while (const auto row = ((*GameDB::Instance()).*Previous)(id)) {
        id = row->ID;
        if (const Mission known = Find(list, id)) return known;
        Finish(*list.emplace_back(MakeShared<Data>(row, more...)));
    }
    return nullptr;
}

Mission Delete(Missions& list, int32_t id, StaticEvent<Mission>& event) {
    const auto found = Search(list, id);
    if (found == list.end()) return nullptr;
    // This copy keeps the mission alive past the erase. The entry leaves the list before the event
    // is raised, so listeners that read the list no longer find it.
    const Mission mission = *found;
    list.erase(found);
    NoticeMgr::Instance()->RemoveNotice(mission->GetNoticeType(), id);
    event.Raise(mission);
    return mission;
}

int32_t CountClaimable(const Missions& list) {
    return static_cast<int32_t>(
        std::ranges::count_if(list, [](const Mission& mission) { return mission->IsCanReqReward(); }));
}

bool IsInBattle() { return static_cast<bool>(BattleDataMgr::Instance()->curBattleStage); }

// Asked when popups are queued and again a frame later, since a load or battle may have begun in
// between.
bool MayOpenPopups() {
    return LobbyMgr::Instance()->IsLoadedLobby() && !IsInBattle() && !LoadTaskMgr::Instance()->IsLoading;
}

}  // namespace

bool MissionMgr::InitInstance() {
    eventOnRecvDailyMissionReward.Clear();
    eventOnRecvAchieveMissionReward.Clear();
    eventReceiveReward.Clear();
    // Needs the matching removal in ReleaseInstance, or the event would keep a binding to an
    // instance that is gone.
    BattleHandle::eventFinishMap.Add(Bind<&MissionMgr::OnFinishMap>(this));
    return true;
}

void MissionMgr::ReleaseInstance() {
    BattleHandle::eventFinishMap.Remove(Bind<&MissionMgr::OnFinishMap>(this));
}

// ---- Daily missions ----

Mission MissionMgr::AddDailyMission(const Shared<ServerDefMission>& mission) {
    const DataRef<GDS_Mission> row = GameDB::Instance()->FindMission(mission->id);
    if (!row) return nullptr;
    // Appended without a search for the id, unlike weekly or personal missions, so an old entry
    // must be removed first. No event is raised here; OnRecvChangeMission does that itself.
    const Mission added = _dailyMissions.emplace_back(MakeShared<DailyMissionData>(row));
    TakeProgress(*added, *mission);
    CompleteIfFulfilled(added);
    return added;
}

bool MissionMgr::CheckAutoComplete(const Mission& mission) { return mission && mission->CheckAutoComplete(); }

// Lets the mission's own check override the recorded count: with 1 of 3 recorded and the check
// passed, the count becomes 3. It must therefore run after TakeProgress. The resulting Complete is
// the state that AddCompletedMissionsToAutoPopup looks for.
void MissionMgr::CompleteIfFulfilled(const Mission& mission) {
    if (!CheckAutoComplete(mission)) return;
    mission->_count = mission->GetMissionCount();
    if (mission->IsInProgress()) mission->SetState(MissionState::Complete, false);  // the check may have
}

void MissionMgr::ResetDailyMission(int32_t numUsedReset) {
    // The mission chosen for exchange belongs to the list dropped below, so the choice and its
    // window go first.
    if (std::exchange(_curChangeMission, nullptr))
        UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::missionChange);
    // What was not claimed is gone, and nothing could ever take its badge away.
    for (const Mission& mission : std::exchange(_dailyMissions, {}))
        NoticeMgr::Instance()->RemoveNotice(NoticeType::MissionClear, mission->GetID());
    _availableNumReset = GameDB::MaxResetMission - numUsedReset;
}

void MissionMgr::CheckUpdateDay() {
    if (IsChangedDayOfWeek()) GameMgr::Instance()->ReqUpdateDay();
}

bool MissionMgr::IsChangedDayOfWeek() const { return GameMgr::Instance()->IsChangedDayOfWeek(); }
bool MissionMgr::IsChangeWeek() const { return GameMgr::Instance()->IsChangeWeek(); }
DayOfWeek MissionMgr::curDayOfWeek() { return GameMgr::Instance()->curDayOfWeek(); }

void MissionMgr::SetChangeMissionData(const Mission& mission) {
    if (mission) _curChangeMission = mission;
}

void MissionMgr::RequestChangeMission() {
    if (!_curChangeMission) return;
    if (RefuseWhileWaiting()) return;
    QWNetworkMgr::Instance()->SendMissionDailyChange(_curChangeMission->GetID());
}

void MissionMgr::OnRecvChangeMission(int32_t oldMission, const Shared<ServerDefMission>& serverMission,
                                     int32_t usedChangeTicket) {
    _availableNumReset = GameDB::MaxResetMission - usedChangeTicket;
    // The old mission leaves, with its own event, before the new one enters, so the list doesn't
    // hold both.
    DeleteDailyMission(oldMission);
    onAddDailyMission.Raise(AddDailyMission(serverMission));
    UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::missionChange);
    _curChangeMission = nullptr;
}

Mission MissionMgr::DeleteDailyMission(int32_t id) {
    return Delete(_dailyMissions, id, onDeleteDailyMission);
}

// ---- Achievements and trophies ----

Mission MissionMgr::AddAchieve(const Shared<ServerDefAchieve>& achieve, bool isTrophy) {
    const DataRef<GDS_Achieve> row = GameDB::Instance()->FindAchieveToID(achieve->id);
    if (!row) return nullptr;
    const Mission added = FindOrAdd<AchieveMissionData>(_achieveMissions, row, isTrophy);
    TakeProgress(*added, *achieve);
    AddPreviousAchieveRecursively(row->ID, isTrophy);
    return added;
}

Mission MissionMgr::AddPreviousAchieveRecursively(int32_t curID, bool isTrophy) {
    return AddPrevious<AchieveMissionData, &GameDB::GetPrevAchieve>(_achieveMissions, curID, isTrophy);
}

Mission MissionMgr::DeleteAchieveMission(int32_t id) {
    return Delete(_achieveMissions, id, onDeleteAchieveMission);
}

Mission MissionMgr::AddTrophyAchieveMission(int32_t achieveID) {
    // The trophy starts from a record made here with just the id set, so the defaults of the other
    // fields decide its first state in TakeProgress.
    const Shared<ServerDefAchieve> fresh = MakeShared<ServerDefAchieve>();
    fresh->id = achieveID;
    const Mission trophy = AddAchieve(fresh, true);
    AddToTrophyList(trophy);
    return trophy;
}

bool MissionMgr::AddToTrophyList(const Mission& mission) {
    if (!mission || std::ranges::count(_trophyMissions, mission) != 0) return false;
    _trophyMissions.push_back(mission);
    return true;
}

// A trophy stands in both lists and must leave both. Achievements that aren't in the trophy list
// are left untouched.
bool MissionMgr::DeleteTrophyMission(int32_t id) {
    const Mission trophy = Find(_trophyMissions, id);
    if (!trophy) return false;
    DeleteAchieveMission(id);
    std::erase(_trophyMissions, trophy);
    return true;
}

void MissionMgr::ClearProgressingTrophyMissions() {
    // Walks a copy, last entry first, because DeleteTrophyMission erases from _achieveMissions
    // during the loop and would invalidate its iterators.
    for (const Mission& mission : Missions(_achieveMissions.rbegin(), _achieveMissions.rend()))
        if (mission->IsTrophyMission() && mission->IsInProgress()) DeleteTrophyMission(mission->GetID());
}

// ---- Weekly missions ----

void MissionMgr::InitWeeklyMissions(const ServerList<ServerDefMission>& missions) {
    for (const Mission& mission : std::exchange(_weeklyMissions, {}))
        NoticeMgr::Instance()->RemoveNotice(NoticeType::WeeklyMissionClear, mission->GetID());
    GameDB::Instance()->InitRootWeeklyMissions();
    for (const Shared<ServerDefMission>& mission : Entries(missions)) {
        mission->Convert();
        AddWeeklyMission(mission);
    }
    // Comes after the server's records, so that a chain they have already reached isn't started
    // again from its root.
    AddNewWeeklyMissionsByUnlock();
}

Mission MissionMgr::AddWeeklyMission(const Shared<ServerDefMission>& mission) {
    const DataRef<GDS_WeeklyMission> row = GameDB::Instance()->FindWeeklyMission(mission->id);
    if (!row) return nullptr;
    const Mission added = FindOrAdd<WeeklyMissionData>(_weeklyMissions, row);
    TakeProgress(*added, *mission);
    CompleteIfFulfilled(added);
    // The earlier steps are in place before the event, so listeners see the whole chain; those
    // steps raise no event themselves.
    AddPreviousWeeklyMissionRecursively(row->ID);
    onAddWeeklyMission.Raise(added);
    return added;
}

Mission MissionMgr::AddPreviousWeeklyMissionRecursively(int32_t curID) {
    return AddPrevious<WeeklyMissionData, &GameDB::GetPrevWeeklyMission>(_weeklyMissions, curID);
}

void MissionMgr::AddNewWeeklyMissionsByUnlock() {
    const DataRef<std::vector<int32_t>> roots = GameDB::Instance()->rootWeeklyMissions();
    if (!roots) return;
    for (const int32_t root : *roots) {
        if (HasWeeklyMissionGroup(root) || !IsUnlockedWeeklyMisson(root)) continue;
        const Shared<ServerDefMission> fresh = MakeShared<ServerDefMission>();
        fresh->id = root;
        AddWeeklyMission(fresh);
    }
}

bool MissionMgr::IsUnlockedWeeklyMisson(int32_t id) const {
    // Id 0 and a row without required content count as unlocked. A missing mission row or a
    // missing row for the requirement counts as locked.
    if (id == 0) return true;
    const DataRef<GDS_WeeklyMission> row = GameDB::Instance()->FindWeeklyMission(id);
    if (!row) return false;
    if (row->ReqContentsID == 0) return true;
    const DataRef<GDS_ContentsUnlock> unlock = GameDB::Instance()->FindContentsUnlock(row->ReqContentsID);
    return unlock && ContentsUnlockChecker::Instance()->IsContentUnlock(unlock->ContentsType, 0);
}

bool MissionMgr::HasWeeklyMissionGroup(int32_t rootMissionID) const {
    return std::ranges::any_of(_weeklyMissions, [&](const Mission& mission) {
        return GetRootWeeklyMissionRecursively(mission->GetID()) == rootMissionID;
    });
}

int32_t MissionMgr::GetRootWeeklyMissionRecursively(int32_t id) const {
    // The set ends the loop in both cases. In a chain 10, 11, 12 the id moves from 12 to 11 to 10;
    // 10 has no previous step, so the id stays, the next insert fails and 10 is the answer. A
    // looping chain stops at the first id met twice.
    for (std::set<int32_t> seen; seen.insert(id).second;)
        if (const DataRef<GDS_WeeklyMission> previous = GameDB::Instance()->GetPrevWeeklyMission(id))
            id = previous->ID;
    return id;
}

// ---- Personal missions ----

void MissionMgr::InitPersonalMissions(const ServerList<ServerDefMission>& missions) {
    _personalMissions.clear();
    for (const Shared<ServerDefMission>& mission : Entries(missions)) {
        mission->Convert();
        AddPersonalMission(mission);
    }
}

Mission MissionMgr::AddPersonalMission(const Shared<ServerDefMission>& mission) {
    const DataRef<GDS_PersonalMission> row = GameDB::Instance()->FindPersonalMission(mission->id);
    if (!row) return nullptr;
    const Mission added = FindOrAdd<PersonalMissionData>(_personalMissions, row);
    TakeProgress(*added, *mission);
    CompleteIfFulfilled(added);
    AddPreviousPersonalMissionRecursively(row->ID);
    // Raised for a mission that was already listed too, so it can also mean an update.
    onAddPersonalMission.Raise(added);
    return added;
}

Mission MissionMgr::AddPreviousPersonalMissionRecursively(int32_t curID) {
    return AddPrevious<PersonalMissionData, &GameDB::GetPrevPersonalMission>(_personalMissions, curID);
}

// ---- The guide ----

void MissionMgr::InitGuideMissions() {
    _guideMissions.clear();
    // Follows NextMission from step 1, which puts the list in playing order; UpdateGuideMission
    // and GetCurGuideMissionIndex rely on that. The walk ends at id 0, at an id without a row, or
    // at one already listed, so a loop in the tables can't run on.
    for (Mission step = AddGuideMission(1); step;) {
        const int32_t next = step->GetGuideMissionScript()->NextMission;
        step = GetGuideMissionData(next) ? nullptr : AddGuideMission(next);
    }
}

Mission MissionMgr::AddGuideMission(int32_t id) {
    const DataRef<GDS_GuideMission> row = id != 0 ? GameDB::Instance()->FindGuideMissionToID(id) : nullptr;
    return row ? _guideMissions.emplace_back(MakeShared<GuideMissionData>(row)) : nullptr;
}

Mission MissionMgr::UpdateGuideMission(const Shared<ServerDefGuideMission>& mission) {
    const DataRef<GDS_GuideMission> row = GameDB::Instance()->FindGuideMissionToID(mission->id);
    if (!row) return nullptr;
    // Reaching this step implies that those before it are done. If the step isn't listed, the
    // search gives the end, so the whole list is finished and the step is appended.
    for (const Mission& earlier : Missions(_guideMissions.begin(), Search(_guideMissions, row->ID)))
        Finish(*earlier);

    const Mission step = FindOrAdd<GuideMissionData>(_guideMissions, row);
    if (mission->isreward != 0)
        step->SetState(MissionState::End, false);
    else
        step->SetState(mission->count < row->MissionCount ? MissionState::InProgress : MissionState::Complete,
                       false);
    step->_count = mission->count;
    CompleteIfFulfilled(step);

    const Mission next = GetGuideMissionData(row->NextMission);
    // The step stays current until IsCompleteEnd holds, then the next one takes over. Starting the
    // next only from None keeps a repeated reply from resetting its state. Without a next step,
    // the current one remains.
    if (!step->IsCompleteEnd()) {
        SetCurGuideMission(step);
    } else if (next && next->_state == MissionState::None) {
        next->_state = MissionState::InProgress;
        SetCurGuideMission(next);
    }
    return step;
}

void MissionMgr::SetCurGuideMission(const Mission& mission) {
    if (mission == _curGuideMission) return;
    _curGuideMission = mission;
    onChangeCurGuideMission.Raise(mission);
}

// Raises the event directly, since SetCurGuideMission stays silent when the mission is already the
// current one.
void MissionMgr::LastGuideMissionComplete(const Mission& mission) { onChangeCurGuideMission.Raise(mission); }

// ---- Rewards, which the reply's handler has given already ----

void MissionMgr::ShowReward(const Mission& mission, int32_t id, const Shared<Rewards>& rewards,
                            StaticEvent<int32_t>& event) {
    // The mission is null if its id isn't listed, and the reward is shown all the same. State and
    // latest reward are set before the window and events, so whatever those start finds them up to
    // date.
    if (mission) mission->SetState(MissionState::End, false);
    _latestRewards = rewards;
    _latestRewardMission = mission;
    SubWindow_Reward::Show();
    event.Raise(id);
    eventReceiveReward.Raise(mission);
}

void MissionMgr::OnRecvDailyMissionReward(int32_t missionid, const Shared<Rewards>& rewards) {
    // ShowReward needs the mission looked up in the list, so the deletion has to follow.
    // _latestRewardMission still holds the mission afterwards, although it has left the daily
    // list.
    ShowReward(GetDailyMissionData(missionid), missionid, rewards, eventOnRecvDailyMissionReward);
    DeleteDailyMission(missionid);
}

void MissionMgr::OnRecvAchieveReward(int32_t achieveid, const Shared<Rewards>& rewards) {
    ShowReward(GetAchieveMissionData(achieveid), achieveid, rewards, eventOnRecvAchieveMissionReward);
}

void MissionMgr::OnRecvWeeklyMissionReward(int32_t missionid, const Shared<Rewards>& rewards) {
    ShowReward(GetWeeklyMissionData(missionid), missionid, rewards, eventOnRecvWeeklyMissionReward);
    // A claimed weekly step stays in its chain, so Delete doesn't run and the notice has to be
    // removed here.
    NoticeMgr::Instance()->RemoveNotice(NoticeType::WeeklyMissionClear, missionid);
}

void MissionMgr::OnRecvPersonalMissionReward(int32_t missionid, const Shared<Rewards>& rewards) {
    ShowReward(GetPersonalMissionData(missionid), missionid, rewards, eventOnRecvPersonalMissionReward);
    NoticeMgr::Instance()->RemoveNotice(NoticeType::PersonalMissionClear, missionid);
}

void MissionMgr::OnRecvGuideMissionReward(int32_t guideid, const Shared<Rewards>& rewards) {
    ShowReward(GetGuideMissionData(guideid), guideid, rewards, eventOnRecvGuideMissionReward);
}

// ---- Popups and alarms ----

bool MissionMgr::AddCompletedMissionsToAutoPopup(bool openPopup) {
    bool isQueued = false;
    const auto announce = [&](const Mission& mission, SubWindowType popup) {
        // Complete marks a mission not yet announced; moving it on at once keeps a second call
        // from queueing it again.
        if (!mission || mission->_state != MissionState::Complete) return;
        mission->_state =
            mission->IsPersonalMission() ? MissionState::CompleteBadge : MissionState::CompletePopup;
        // Personal missions get a badge but no popup. With two daily missions and one personal
        // mission complete, two popups are queued and the answer is true.
        if (mission->IsPersonalMission()) return;
        AutoPopupMgr::Instance()->AddAutoPopup(popup);
        isQueued = true;
    };
    for (const Mission& mission : GetCommonMissions()) announce(mission, SubWindowType::missionClear);
    announce(_curGuideMission, SubWindowType::guideMissionClear);
    if (isQueued && openPopup && MayOpenPopups()) StartRoutine(OpenPopupsSoon());
    return isQueued;
}

// The same reply may still ask for a reward's window, which leads on to them when it closes.
Routine MissionMgr::OpenPopupsSoon() {
    co_await NextFrame();
    if (MayOpenPopups() && !UIMgr::Instance()->IsDueSubWindow(SubWindowType::reward))
        AutoPopupMgr::Instance()->OpenAutoPopupList();
}

bool MissionMgr::OpenTutorialMission() {
    if (!TutorialMgr::Instance()->IsPlayingTutorial()) return false;
    AutoPopupMgr::Instance()->OpenAutoPopupList();
    return true;
}

void MissionMgr::SetMissionAlarm(const Mission& mission) {
    if (mission) _missionAlarmDatas.push_back(mission);
}

void MissionMgr::CheckMissionAlarm() {
    // The first lessons go undisturbed, and once they are over this is old news.
    if (TutorialMgr::Instance()->IsPlayingFirstTutorial()) return _missionAlarmDatas.clear();
    const Ref<UIMgr> windows = UIMgr::Instance();
    // Either ground is enough: alarms waiting outside battle, or runeEnhance on top, where neither
    // the list nor the battle counts.
    if ((!_missionAlarmDatas.empty() && !IsInBattle()) ||
        windows->IsTopActiveSubWindow(SubWindowType::runeEnhance))
        windows->OpenSubWindow(SubWindowType::missionAlarm);
}

// ---- Questions ----

Missions MissionMgr::GetCommonMissions() const {
    // Builds a new list, so callers can walk it while the originals change. The order also decides
    // which popup GetFirstCompletedPopupData finds first. Guide missions are left out.
    Missions all;
    for (const Missions* list : {&_dailyMissions, &_weeklyMissions, &_achieveMissions, &_personalMissions})
        all.insert(all.end(), list->begin(), list->end());
    return all;
}

Mission MissionMgr::GetDailyMissionData(int32_t id) { return Find(_dailyMissions, id); }
Mission MissionMgr::GetWeeklyMissionData(int32_t id) { return Find(_weeklyMissions, id); }
Mission MissionMgr::GetAchieveMissionData(int32_t id) { return Find(_achieveMissions, id); }
Mission MissionMgr::GetPersonalMissionData(int32_t id) { return Find(_personalMissions, id); }
Mission MissionMgr::GetGuideMissionData(int32_t id) { return Find(_guideMissions, id); }

Mission MissionMgr::At(const Missions& list, int32_t i) {
    // Bounds are compared as signed numbers before the cast, so a negative index gives null.
    return i >= 0 && i < std::ssize(list) ? list[static_cast<size_t>(i)] : nullptr;
}

int32_t MissionMgr::GetCurGuideMissionIndex() {
    // 0 means the first step as well as no current step, so it can't tell the two apart.
    if (!_curGuideMission) return 0;
    const auto found = Search(_guideMissions, _curGuideMission->GetID());
    return found == _guideMissions.end() ? 0 : static_cast<int32_t>(found - _guideMissions.begin());
}

int32_t MissionMgr::GetNumDailyMissionComplete() const { return CountClaimable(_dailyMissions); }
int32_t MissionMgr::GetNumWeeklyMissionComplete() const { return CountClaimable(_weeklyMissions); }
int32_t MissionMgr::GetNumAchieveMissionComplete() const { return CountClaimable(_achieveMissions); }
bool MissionMgr::IsCompletePersonalMission() const { return CountClaimable(_personalMissions) != 0; }

bool MissionMgr::IsActorCompletePersnalMission(int32_t actorId) const {
    return std::ranges::any_of(_personalMissions, [=](const Mission& mission) {
        return mission->IsCanReqReward() && mission->GetPersonalMissionScript()->ActorID == actorId;
    });
}

Mission MissionMgr::GetFirstCompletedPopupData() const {
    // Finds what AddCompletedMissionsToAutoPopup has marked; a mission must leave CompletePopup
    // before a later one is found.
    for (const Mission& mission : GetCommonMissions())
        if (mission->_state == MissionState::CompletePopup) return mission;
    return nullptr;
}

// ---- New marks ----

void MissionMgr::AddClearNewMarkTab(MissionCategoryType tab) {
    if (std::ranges::count(_clearNewTab, tab) == 0) _clearNewTab.push_back(tab);
}

void MissionMgr::ClearNewTabMarks(bool bRunClearNewMarks) {
    // The noted tabs are forgotten either way; with false, their missions keep the new marks.
    for (const MissionCategoryType tab : std::exchange(_clearNewTab, {}))
        if (bRunClearNewMarks) RemoveNewMarks(tab);
}

void MissionMgr::RemoveNewMarks(MissionCategoryType tab) {
    const auto see = [](const Missions& list) {
        for (const Mission& mission : list) mission->SetIsNew(false);
    };
    switch (tab) {
        case MissionCategoryType::dailyMission: return see(_dailyMissions);
        case MissionCategoryType::week: return see(_weeklyMissions);
        case MissionCategoryType::achieve: return see(_achieveMissions);
        case MissionCategoryType::personalMission: return see(_personalMissions);
        default: return;
    }
}
