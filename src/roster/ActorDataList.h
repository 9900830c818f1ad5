#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/Callback.h"
#include "engine/Shared.h"
#include "roster/ActorListTypes.h"

class ActorData;

// Heroes in a certain order. Between BeginProcess and EndProcess a list follows the player's heroes: it takes
// in new ones, drops those that go, and sorts itself when a level changes. Only the last of these reaches the
// handler.
class ActorDataList : public SharedSelf<ActorDataList> {
public:
    using Hero = Shared<ActorData>;

    void Init(ActorDataAlignType order, ActorIgnoreFilter ignored);  // ends the processing
    // Whoever shows the list hears when it was loaded or sorted anew.
    void SetHandler(const Callback<void()>& handler) { _curHandler = handler; }
    void BeginProcess();
    void EndProcess();  // empties the list

    void ReloadActorList(bool notify);
    void Sort(bool notify);
    ActorDataAlignType curAlignType() const { return _curAlignType; }
    void SetCurAlignType(ActorDataAlignType order);

    int32_t Count() const { return static_cast<int32_t>(_actorList.size()); }
    const std::vector<Hero>& actorList() const { return _actorList; }
    Hero GetActorData(int32_t index) const;
    int32_t FindDataIndexFromSerial(uint64_t serial) const;  // -1: not here

    bool IsValidActor(const Hero& hero) const;  // whether the list takes it
    // At its place, or at the end.
    void InsertActor(const Hero& hero, bool ignoreOrder);
    void RemoveActor(const Hero& hero);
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
    bool _isRegEvent = false;
};
