#pragma once

#include <array>
#include <utility>
#include <vector>

#include "core/FSMState.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "core/Game.h"
#include "engine/world/Object.h"

class Actor;
class BattleSector;
class BattleStage;

// The player's side on a stage: how the heroes come onto the field and from sector to sector, and which of them
// he steers. The stage owns it, and others reach it through the stage.
class BattleTeam {
public:
    explicit BattleTeam(BattleStage& stage) : _stage(stage) {}

    // ---- Onto the field, and on ----

    void TakePlacesIn(const Ref<BattleSector>& sector);  // without one: where the stage is
    void RememberPlaceOf(const Actor& hero);             // he comes back there after a continue
    void CreateHeroes(FSMState<Actor>* state, bool useCarriedStatus);
    void MoveTo(const BattleSector& sector);
    void Rest();
    int32_t GetRestedHP(const Ref<Actor>& unit) const;  // what the last rest has given him
    void LeaveSector();

    // ---- The steered hero ----

    Ref<Actor> FirstStandingHero() const;
    bool IsBeaten() const;      // it had heroes, and none stands
    bool IsAnyFalling() const;  // the fall of a hero is still being played
    const Ref<Actor>& mainActor() const { return _mainActor; }
    bool SetMainPlayer(Ref<Actor> actor, bool applyCool, bool reduceSkillCool, bool showSlotChange);
    void FillSlotBar();
    float remainedChangeCool() const { return _remainedActorChangeCool; }
    void UpdateChangeCool(float _delta_time);
    void ResetChangeCool() { _remainedActorChangeCool = 0; }

private:
    struct Place {
        Vector3 position;
        Quaternion rotation;
    };

    static void ApplyLeaderSkill(Actor& hero, int32_t health);

    BattleStage& _stage;
    std::array<Place, 3> _heroPlaces;  // by slot: where he starts, or where he left the field
    std::vector<std::pair<Ref<Actor>, int32_t>> _rested;
    Ref<Actor> _mainActor;
    float _remainedActorChangeCool = 0;
};
