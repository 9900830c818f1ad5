#pragma once

#include "core/Game.h"
#include "engine/world/Callback.h"

// How far a unit is with casting a skill. Its health bar owns it and says what is to be shown of it.
class SkillCasting {
public:
    void Init();
    void ActiveCastingBar(float delay);
    void DeactiveCastingBar();  // a cast of under 0.1 s stays
    void UpdateCastingBar(float dt);
    bool IsFillCastingTime() const { return _castinigTime <= _elapseCastinigTime; }
    bool isActiveCastingBar() const { return _isActiveCastingBar; }

    Callback<void(float)> show;  // with the time it takes
    Callback<void()> hide;
    Callback<void(float)> update;  // with the progress, 0..1

private:
    float _castinigTime = 0;
    float _elapseCastinigTime = 0;
    bool _isActiveCastingBar = false;
};
