#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Shared.h"
#include "roster/heroes/ActorDataFilter.h"

class ActorData;

// Heroes in a certain order. Between BeginProcess and EndProcess a list follows the player's heroes: it takes
// in new ones, drops those that go, and sorts itself when a level changes. Only the last of these reaches the
// handler.
class ActorDataList : public SharedSelf<ActorDataList> {
public:
    using Hero = Shared<ActorData>;

    // Ends the processing.
    void Init(ActorDataAlignType order, ActorIgnoreFilter ignored, const ActorDataFilter& filter = {});
    // Whoever shows the list hears when it was loaded or sorted anew.
    void SetHandler(const Callback<void()>& handler) { _curHandler = handler; }
    void BeginProcess();
    void EndProcess();  // empties the list

    void Destory() { EndProcess(); }
    void ReloadActorList(bool notify);
    void Sort(bool notify);
    ActorDataAlignType curAlignType() const { return _curAlignType; }
    void SetCurAlignType(ActorDataAlignType order);
    ActorDataFilter curActorDataFilter() const { return _actorDataFilter; }
    void SetCurActorDataFilter(const ActorDataFilter& filter);  // another one loads the list anew
    bool IsIgnoreProfileActor() const { return HasFlag(_ignoreActorFilter, ActorIgnoreFilter::ProfileActor); }
    bool IsIgnoreTeamMember() const { return HasFlag(_ignoreActorFilter, ActorIgnoreFilter::ExistsTeam); }
    bool IsIgnoreCurTeamMember() const { return HasFlag(_ignoreActorFilter, ActorIgnoreFilter::CurrentTeam); }

    int32_t Count() const { return static_cast<int32_t>(_actorList.size()); }
    const std::vector<Hero>& actorList() const { return _actorList; }
    Hero GetActorData(int32_t index) const;
    int32_t FindDataIndexFromSerial(uint64_t serial) const;  // -1: not here

    bool IsValidActor(const Hero& hero) const;  // whether the list takes it
    // At its place, or at the end.
    void InsertActor(const Hero& hero, bool ignoreOrder);
    void RemoveActor(const Hero& hero);
    void RemoveActor(int32_t index) { RemoveActor(GetActorData(index)); }
    void RemoveActorFromSerial(uint64_t serial) { RemoveActor(FindDataIndexFromSerial(serial)); }
    void SetActorSwap(const Hero& hero, int32_t index);  // nothing unless both are in the list
    void OnChangedBattleTeam() { OnChangedProfileActor(nullptr); }
    void OnChangedBattleTeamIndex(int32_t /*index*/) { OnChangedBattleTeam(); }
    void ClearList() { _actorList.clear(); }

    // A change of the order, or of the profile hero where that one is left out, loads the list anew.
    bool useAutoReload = false;

private:
    void OnAddedActorData(Hero hero);
    void OnRemovedActorData(Hero hero);
    void OnChangedLevel(Hero hero, int32_t before, int32_t level);
    void OnChangedProfileActor(Hero hero);
    void Notify();

    std::vector<Hero> _actorList;
    Callback<void()> _curHandler;
    ActorDataAlignType _curAlignType = ActorDataAlignType::Normal;
    ActorIgnoreFilter _ignoreActorFilter = ActorIgnoreFilter::None;
    ActorDataFilter _actorDataFilter;
    bool _isRegEvent = false;
};
