#include "battle/actor/ActorAttack.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/GameCalculation.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

void ActorAttack::Release() {
    ActorHandle::Release();
    _attackCooltime = _firstAttackCoolTime = 0;
    _isFirstAttackCoolTime = true;
}

void ActorAttack::Update(float _delta_time) {
    if (_owner.isPause()) _delta_time *= 0.001f;
    if (_attackCooltime > 0) _attackCooltime -= _delta_time;

    float& remaining = _owner._remainedNextNormalAttack;
    if (remaining <= 0 || !_owner.IsPlaying()) return;
    const float haste =
        GameCalculation::GetHaste(_owner.actorScript(), _owner.actorLevel(), _owner.actorStatus().abil());
    remaining = std::max(0.0f, remaining - _delta_time * (1 + haste / 100));
}

void ActorAttack::SetFirstAttackCoolTime(float seconds) {
    _firstAttackCoolTime = seconds;
    _isFirstAttackCoolTime = true;
}

void ActorAttack::ResetAttackCooltime() {
    if (std::exchange(_isFirstAttackCoolTime, false)) {
        _attackCooltime = std::exchange(_firstAttackCoolTime, 0.0f);
        return;
    }
    const float speed = _owner.actorStatus().GetAttackSpeed();
    _attackCooltime = speed > 0 ? 1 / speed : 0.1f;
    if (speed <= 0) Log::DebugError(FormatText("invalid attackSpeed({0})", speed));
}

float ActorAttack::GetAttackAniSpeed() const {
    const float speed = _owner.actorStatus().GetAttackSpeed();
    return speed > 1.1f && _owner.actorScript()->AttackSpeed > 0 ? speed / 1.1f : 1;
}
