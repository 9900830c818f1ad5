#pragma once

#include "core/Game.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

class Actor;
class AttackInfoAffect;

// The ticker of an affect that works over time. Its affect tells it the time at every update.
class SkillDOT {
public:
    virtual ~SkillDOT() = default;
    virtual void Init(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim);
    virtual void Release();
    virtual void Check(float /*elapsed*/, float /*remaining*/) {}

    bool isSpent() const { return _isSpent; }  // it has done all that its affect is for

protected:
    Ref<Actor> owner;
    Shared<AttackInfoAffect> attackInfo;  // the affect's
    int32_t interval = 1;                 // seconds
    bool isHOT = false;
    bool _isSpent = false;
};

struct DOTCreator {
    // Empty for an affect that does not tick, and for a unit that does not live.
    static Shared<SkillDOT> Create(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim);
};
