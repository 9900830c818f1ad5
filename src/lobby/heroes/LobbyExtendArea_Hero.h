#pragma once

#include "data/tables/DataRef.h"
#include "engine/world/Routine.h"
#include "lobby/heroes/LobbyExtendAreaBase.h"

class LobbyActor;
class LobbyActor_Normal;
struct GDS_Actor;

// The stages that show one hero.

// Behind the information on a hero. A model that fails to come is asked for again.
class LobbyExtendArea_ActorInfo : public LobbyExtendAreaBase {
    DESCRIBED_COMPONENT
public:
    void LoadActor(const DataRef<GDS_Actor>& row, int32_t level);  // anew, even if it is the one shown
    void UnloadActor();
    bool IsASyncLoading() const { return ASyncCounter != 0; }
    void OnActorModelLoadComplete(Ref<LobbyActor> hero);

    LobbyExtendAreaType GetExtendAreaType() const override { return LobbyExtendAreaType::ActorInfo; }

    Ref<LobbyActor_Normal> lobbyActor;
    int32_t ASyncCounter = 0;  // loads that have not reported yet

protected:
    void ClearInstance() override { UnloadActor(); }

private:
    Routine ILoadActor();
    void StartLoad();

    int32_t Sequence = 1;
    DataRef<GDS_Actor> _actor_Script;
    int32_t _hero_lv = 1;
    bool fTryReload = false;
};

// Behind the purchase of a hero.
class LobbyExtendArea_BuyActor : public LobbyExtendAreaBase {
    DESCRIBED_COMPONENT
public:
    void LoadActor(const DataRef<GDS_Actor>& row, int32_t actorLevel, int32_t awakeLevel);
    void UnloadActor();

    LobbyExtendAreaType GetExtendAreaType() const override { return LobbyExtendAreaType::BuyActor; }

    Ref<LobbyActor_Normal> lobbyActor;

protected:
    void LoadEnvironment(Ref<SceneObject>& env) override;
    void ClearInstance() override { UnloadActor(); }
};

// Behind the dictionary of heroes.
class LobbyExtendArea_Dictionary : public LobbyExtendAreaBase {
    DESCRIBED_COMPONENT
public:
    void LoadActor(const DataRef<GDS_Actor>& row);
    void UnloadActor();

    LobbyExtendAreaType GetExtendAreaType() const override { return LobbyExtendAreaType::Dictionary; }

    Ref<LobbyActor_Normal> lobbyActor;

protected:
    void LoadEnvironment(Ref<SceneObject>& env) override;
    void ClearInstance() override { UnloadActor(); }
};
