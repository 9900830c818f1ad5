#pragma once

#include <vector>

#include "battle/actor/ActorTypes.h"
#include "core/Game.h"
#include "engine/world/Object.h"

namespace engine {
class Camera;
}
class Actor;
class BattleStage;

// The bosses of a sector: the camera of their entrance, their bars, and the wait for the last one to burn. The
// stage owns it, and others reach it through the stage.
class BattleBosses {
public:
    explicit BattleBosses(BattleStage& stage) : _stage(stage) {}

    void EnterSector();

    std::vector<Ref<Actor>> GetBossActors(ActorType type) const;
    bool IsBossFighting() const;
    void UpdateBossUI();

    // ---- The entrance ----

    bool IsPresenting() const;           // a boss has the camera
    bool IsEntering() const;             // and has paused the battle, which he does only while it plays
    Ref<Actor> FindUnpresented() const;  // one who is waking, and has not had the camera before
    void BeginBossSequence(const Ref<Actor>& boss);
    void AimCamera(const Camera& camera) const;  // at him who is being presented
    void EndBossSequence();
    bool WasAnyPresented() const { return !_presentedBosses.empty(); }
    bool PresentAwake();  // ends their entrance and gives them their bars; false when all have had that

    // ---- The death ----

    void OnBossDie(float fWaitBossDie);
    void UpdateWaitBossDie(float _delta_time);
    void setWaitBossDie(bool wait) { _waitBossDie = wait; }
    bool IsWaitBossDie() const { return _waitBossDie; }

private:
    size_t TakeBar(const Actor& boss);  // its index: the one that he has, else the next
    bool WasPresented(const Actor& boss) const;

    BattleStage& _stage;
    Ref<Actor> _presentingBoss;
    std::vector<int32_t> _presentedBosses;  // their unique ids
    std::vector<int32_t> _barOwners;  // likewise, by their bars on a treasure map; the fallen keep theirs
    float _waitBossDieTime = 0;
    bool _waitBossDie = false;
};
