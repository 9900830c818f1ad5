#include "roster/heroes/ActorDataList.h"

#include <algorithm>

#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataComparer.h"
#include "roster/heroes/ActorDataMgr.h"

void ActorDataList::Init(ActorDataAlignType order, ActorIgnoreFilter ignored, const ActorDataFilter& filter) {
    EndProcess();
    _curAlignType = order;
    _ignoreActorFilter = ignored;
    _actorDataFilter = filter;
}

void ActorDataList::BeginProcess() {
    ReloadActorList(true);
    if (_isRegEvent) return;
    _isRegEvent = true;
    ActorDataMgr::eventAddedActorData.Add(Bind<&ActorDataList::OnAddedActorData>(this));
    ActorDataMgr::eventRemoveActorData.Add(Bind<&ActorDataList::OnRemovedActorData>(this));
    ActorData::eventChangedLevel.Add(Bind<&ActorDataList::OnChangedLevel>(this));
    if (IsIgnoreProfileActor())
        ActorDataMgr::eventChangedProfileActor.Add(Bind<&ActorDataList::OnChangedProfileActor>(this));
}

void ActorDataList::EndProcess() {
    ClearList();
    if (!_isRegEvent) return;
    _isRegEvent = false;
    ActorDataMgr::eventAddedActorData.Remove(Bind<&ActorDataList::OnAddedActorData>(this));
    ActorDataMgr::eventRemoveActorData.Remove(Bind<&ActorDataList::OnRemovedActorData>(this));
    ActorData::eventChangedLevel.Remove(Bind<&ActorDataList::OnChangedLevel>(this));
    if (IsIgnoreProfileActor())
        ActorDataMgr::eventChangedProfileActor.Remove(Bind<&ActorDataList::OnChangedProfileActor>(this));
}

void ActorDataList::ReloadActorList(bool notify) {
    ActorDataMgr::Instance()->DumpActorList(*this);
    if (notify) Notify();
}

void ActorDataList::Sort(bool notify) {
    if (const auto compare = ActorDataComparer::GetComparer(_curAlignType))
        std::ranges::stable_sort(_actorList, [&](const Hero& a, const Hero& b) { return compare(a, b) < 0; });
    if (notify) Notify();
}

void ActorDataList::Notify() {
    if (_curHandler) _curHandler();
}

void ActorDataList::SetCurAlignType(ActorDataAlignType order) {
    if (order == _curAlignType) return;
    _curAlignType = order;
    if (useAutoReload && _actorDataFilter.IsShowAllActor())
        ReloadActorList(true);
    else
        Sort(true);
}

void ActorDataList::SetCurActorDataFilter(const ActorDataFilter& filter) {
    if (std::exchange(_actorDataFilter, filter) != filter) ReloadActorList(true);
}

ActorDataList::Hero ActorDataList::GetActorData(int32_t index) const {
    return index >= 0 && index < Count() ? _actorList[static_cast<size_t>(index)] : nullptr;
}

int32_t ActorDataList::FindDataIndexFromSerial(uint64_t serial) const {
    const auto found =
        std::ranges::find(_actorList, serial, [](const Hero& hero) { return hero->actorSerialID(); });
    return serial == 0 || found == _actorList.end() ? -1 : static_cast<int32_t>(found - _actorList.begin());
}

bool ActorDataList::IsValidActor(const Hero& hero) const {
    if (!hero) return false;
    if ((IsIgnoreTeamMember() || IsIgnoreCurTeamMember()) && hero->isCurBattleTeamMember()) return false;
    return !IsIgnoreProfileActor() || !hero->IsTeamLeader();
}

void ActorDataList::InsertActor(const Hero& hero, bool ignoreOrder) {
    if (!IsValidActor(hero) || std::ranges::find(_actorList, hero) != _actorList.end()) return;
    if (ignoreOrder) {
        _actorList.push_back(hero);
        return;
    }
    const auto compare = ActorDataComparer::GetComparer(_curAlignType);
    if (compare == nullptr) return;
    // A search of its own: the first equal hero that it meets decides where the new one goes, and players
    // know their heroes in that order.
    int32_t low = 0;
    int32_t high = Count() - 1;
    while (low <= high) {
        const int32_t middle = low + (high - low) / 2;
        const int32_t order = compare(GetActorData(middle), hero);
        if (order == 0) {
            low = middle;
            break;
        }
        if (order > 0)
            high = middle - 1;
        else
            low = middle + 1;
    }
    _actorList.insert(_actorList.begin() + low, hero);
}

void ActorDataList::RemoveActor(const Hero& hero) { std::erase(_actorList, hero); }

void ActorDataList::SetActorSwap(const Hero& hero, int32_t index) {
    const auto found = std::ranges::find(_actorList, hero);
    if (found != _actorList.end() && GetActorData(index)) std::iter_swap(found, _actorList.begin() + index);
}

void ActorDataList::OnAddedActorData(Hero hero) { InsertActor(hero, false); }

void ActorDataList::OnRemovedActorData(Hero hero) { RemoveActor(hero); }

void ActorDataList::OnChangedLevel(Hero, int32_t, int32_t) { Sort(true); }

void ActorDataList::OnChangedProfileActor(Hero) {
    if (useAutoReload) ReloadActorList(true);
}
