#pragma once

#include "battle/actor/ActorHandle.h"

// Counts down the time until a monster may begin its next normal attack; haste makes it pass faster.
class ActorAttack final : public ActorHandle {
public:
    explicit ActorAttack(Actor& owner) : ActorHandle(owner, ActorHandleType::Attack) {}
    void Release() override;
    void Update(float _delta_time) override;

    void SetFirstAttackCoolTime(float seconds);  // for the next ResetAttackCooltime
    void ResetAttackCooltime();
    bool IsAttackCooling() const { return _attackCooltime > 0; }
    float GetAttackAniSpeed() const;

private:
    float _attackCooltime = 0;
    bool _isFirstAttackCoolTime = true;
    float _firstAttackCoolTime = 0;
};
