/*
 * Keeps the clock of one cast and reports through the callbacks; a second start during a cast is
 * ignored.
 */
#include "battle/hud/SkillCasting.h"

#include "engine/math/Math.h"

void SkillCasting::Init() {
    _isActiveCastingBar = false;
    _castinigTime = _elapseCastinigTime = 0;
    hide();
}

void SkillCasting::ActiveCastingBar(float delay) {
    if (_isActiveCastingBar) return;
    _isActiveCastingBar = true;
    _castinigTime = delay;
    _elapseCastinigTime = 0;
    show(delay);
}

void SkillCasting::DeactiveCastingBar() {
    if (_isActiveCastingBar && _castinigTime >= 0.1f) Init();
}

void SkillCasting::UpdateCastingBar(float dt) {
    _elapseCastinigTime += dt;
    // With no casting time the bar is full at once, which also avoids a division by zero.
    update(_castinigTime > 0 ? Math::Clamp01(_elapseCastinigTime / _castinigTime) : 1);
}
