#pragma once

#include "battle/actor/ActorTypes.h"
#include "engine/world/Object.h"
#include "roster/AbilityMap.h"
#include "roster/heroes/ActorBasicStat.h"

class Actor;

// An attacker's numbers as they were when its attack fired: a projectile or an affect may land long after the
// unit has changed, died or gone. Every attack descriptor owns one. What has to be current is asked of `owner`.
class ActorLastStat {
public:
    // False for a missing or invalid unit and outside a running battle.
    bool Init(const Ref<Actor>& _attacker);
    void InitAddDmg(const Ref<Actor>& unit);
    void ReCapture();  // the numbers, not who it is
    void Clear();      // leaves the basic stat and the unique id
    void ActorLastStatCopyTo(ActorLastStat& dst) const;

    bool IsValidActor(bool bCheckHP, bool bCheckDie) const;
    bool IsStanding() const { return IsValidActor(false, true); }
    float GetAbil(GDE_AbilityType abilType) const { return ability[abilType]; }
    const ActorBasicStat& BasicStat() const { return basicStat; }
    const AbilityMap& abil() const { return ability; }

    int32_t actorID = 0;
    Ref<Actor> owner;
    ActorBasicStat basicStat;
    AbilityMap ability;
    int32_t actorUniqueID = 0;
    ActorType actorType = ActorType::Unknown;
    ActorFlag actorFlag = ActorFlag::None;
    int32_t enemyCount = 0;

    // The extra hit that an affect adds to its attacks.
    GDE_DamageType _addDmgType = GDE_DamageType::None;
    float _addDmgSkillPower = 0;
    float _addDmgWorkProb = 0;  // percent

private:
    void CaptureNumbers();
};
