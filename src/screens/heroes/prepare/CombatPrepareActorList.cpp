/*
 * Runs two hero lists on a common base. The base owns an ActorDataList set to ignore the current
 * team, and keeps the chosen sort order with a direction for each menu entry.
 * CombatPrepareActorList shows the team itself, read from TeamMgr, whereas CombatPrepare_ActorList
 * draws the others through its scroll content. The data list has to be begun for each showing, as
 * OnDisable ends it.
 */
#include "screens/heroes/prepare/CombatPrepareActorList.h"

#include "engine/ui/ScrollView.h"
#include "roster/heroes/ActorDataList.h"
#include "roster/heroes/TeamMgr.h"
#include "screens/heroes/widgets/ActorSlotScroll.h"
#include "ui/lists/ScrollContent_Slots.h"
#include "ui/widgets/DropDownMenuUI.h"

DESCRIBE_COMPONENT(CombatPrepareListBase, Component, FIELDS(dropdownMenu),
                   OPERATIONS(OnClickAlign, OnClickAlignArrow))
DESCRIBE_COMPONENT(CombatPrepareActorList, CombatPrepareListBase, FIELDS(actorScroll))
DESCRIBE_COMPONENT(CombatPrepare_ActorList, CombatPrepareListBase, FIELDS(actorScrollRect))

static constexpr std::array menu = {ActorDataAlignType::Level, ActorDataAlignType::Combat,
                                    ActorDataAlignType::Grade};

// Gives 3, the menu's size, for an order that the menu lacks.
static size_t EntryOf(ActorDataAlignType order) {
    return static_cast<size_t>(std::ranges::find(menu, order) - menu.begin());
}

// ---- Both lists ----

CombatPrepareListBase::CombatPrepareListBase() : _actorDataList(MakeShared<ActorDataList>()) {}

void CombatPrepareListBase::OnCreate() {
    _actorDataList->Init(ActorDataAlignType::Level, ActorIgnoreFilter::CurrentTeam);
    _actorDataList->SetHandler(Bind<&CombatPrepareListBase::NotifyChangedActorDataList>(this));
}

void CombatPrepareListBase::OnEnable() {
    if (dropdownMenu) Listen(dropdownMenu->eventClickBtn, Bind<&CombatPrepareListBase::OnClickAlign>(this));
}

void CombatPrepareListBase::OnDisable() { _actorDataList->EndProcess(); }

void CombatPrepareListBase::OnClickAlign(int32_t _index) {
    _actorDataList->SetCurAlignType(GetAlignType(_index));
}

void CombatPrepareListBase::OnClickAlignArrow() {
    // Each order keeps its own direction, so a flip under Combat is still there after a visit to
    // Level. This changes the flag alone and sorts nothing.
    bool& isUp = _alignUp[EntryOf(_alignType)];
    isUp = !isUp;
}

// Also stores the order it finds in _alignType. Index 1 gives Combat; 7, or a negative index that
// the cast makes huge, gives Level and leaves _alignType as it was.
ActorDataAlignType CombatPrepareListBase::GetAlignType(int32_t _win_align_type) {
    const auto entry = static_cast<size_t>(_win_align_type);
    if (entry >= menu.size()) return ActorDataAlignType::Level;
    return _alignType = menu[entry];
}

bool CombatPrepareListBase::GetCombatPrepareAlignState(ActorDataAlignType _align_type) const {
    const size_t entry = EntryOf(_align_type);
    // An order outside the menu answers false; the size test keeps it from reading past the menu's
    // flags.
    return entry < menu.size() && _alignUp[entry];
}

void CombatPrepareListBase::RefreshList() { _actorDataList->ReloadActorList(true); }

// ---- The team ----

void CombatPrepareActorList::OnCreate() {
    if (actorScroll) actorScroll->Init(TeamMgr::Instance()->GetCurTeamActors());
    CombatPrepareListBase::OnCreate();
}

void CombatPrepareActorList::OnEnable() {
    CombatPrepareListBase::OnEnable();
    Listen(TeamMgr::eventChangedLeader, Bind<&CombatPrepareActorList::OnChangedLeader>(this));
}

// OnEnable of this class does not begin the data list, so the owner has to call Init again after
// the object was disabled.
void CombatPrepareActorList::Init() { _actorDataList->BeginProcess(); }

void CombatPrepareActorList::OnActorRefresh() {
    if (!actorScroll) return;
    actorScroll->Refresh(TeamMgr::Instance()->GetCurTeamActors());
    OnChangedLeader(TeamMgr::Instance()->GetLeader());  // nobody listened while the window was hidden
}

void CombatPrepareActorList::OnChangedLeader(uint64_t newLeader) {
    if (actorScroll) actorScroll->OnChangedLeader(newLeader);
}

// ---- The others ----

void CombatPrepare_ActorList::OnCreate() {
    if (actorScrollRect)
        _actorScrollContent =
            actorScrollRect->GetObject()->GetComponentInChildren<ScrollContent_ActorCardSlotUI>(true);
    if (_actorScrollContent)
        _actorScrollContent->eventItemUpdate =
            Bind<&CombatPrepareListBase::OnScrollUpdateActorListItem>(this);
    CombatPrepareListBase::OnCreate();
}

void CombatPrepare_ActorList::OnEnable() {
    // Begins the data list again on each enabling, so this list needs no Init call from its owner.
    _actorDataList->BeginProcess();
    CombatPrepareListBase::OnEnable();
}

void CombatPrepare_ActorList::OnClickAlign(int32_t _index) {
    CombatPrepareListBase::OnClickAlign(_index);
    // Comes after the base has set the new order, so that the rows are updated from it.
    if (_actorScrollContent) _actorScrollContent->TryListUpdate();
}

void CombatPrepare_ActorList::OnClickAlignArrow() {
    CombatPrepareListBase::OnClickAlignArrow();
    if (_actorScrollContent) _actorScrollContent->TryListUpdate();
}

void CombatPrepare_ActorList::ReflashListUI() {
    // The count goes along because heroes may have joined or left the list. A new sort order does
    // not change their number, so the click handlers omit it.
    if (_actorScrollContent) _actorScrollContent->TryListUpdate(_actorDataList->Count());
}
