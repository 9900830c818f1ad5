#pragma once

#include <string>
#include <vector>

#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "data/sync/AnimEvent.h"
#include "support/BattleField.h"

// A field for units that do nothing by themselves, and whose numbers are round: 1,000 health, 100 attack power, no
// defence, no dodges, no critical hits, no spread. A test brings its own rows of skills and affects, as cells behind
// an id; skills hit one enemy in melee and all their affects are certain, unless the row says otherwise.
struct Dummies : BattleField {
    enum Kind : int32_t {
        plain = 9010,
        sturdy,      // stuns wear off on it; it cannot be moved; a break gauge of 100
        tenacious,   // 25 percent
        unyielding,  // 100 percent
        nimble,      // dodges as often as anybody can
        armoured,    // halves magical damage
        giant,       // radius 3
        scripted,    // has the passive skills 91 to 93
    };

    explicit Dummies(const std::string& skills, const std::string& affects = "");
    ~Dummies();  // expects that no error was logged

    Ref<Actor> Friend(Kind kind = plain, const Vector3& place = {0, 0, 0});
    Ref<Actor> Foe(Kind kind = plain, const Vector3& place = {3, 0, 0});

    // One hit event of a new use of the skill; with a name, the event of that projectile.
    void Fire(const Ref<Actor>& from, int32_t skillID, const std::vector<Ref<Actor>>& targets,
              const std::string& projectile = "", bool isFirst = true, bool isLast = true);
    // Empty when it is refused.
    Shared<Affect> Give(const Ref<Actor>& from, int32_t affectID, const Ref<Actor>& to);
    void Wait(float seconds) { RunSteps(static_cast<int32_t>(seconds * 25 + 0.5f)); }

    static int32_t HP(const Ref<Actor>& unit) { return unit->actorStatus().GetCurHP(); }
    static void SetHP(const Ref<Actor>& unit, int32_t hp) {
        unit->actorStatus().SetCurHP(hp, false, nullptr);
    }
    static std::vector<int32_t> AffectsOf(const Ref<Actor>& unit);  // the ids of the living ones

    // Of the hit events from now on.
    int32_t usedEnergy = 0;
    float fireDelay = 0;
};
