#include "battle/states/Helper_FSMSkill_Rush.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/util/ExtendMath.h"
#include "engine/world/Transform.h"

Vector3 Helper_FSMSkill_Rush::GetRushForward(Actor& owner) { return owner.actorTransform().GetForward(); }

float Helper_FSMSkill_Rush::GetRushDistance(Actor& owner, const Vector3& rush_forward,
                                            float default_distance) {
    constexpr float edge = 1000;
    const float distance = default_distance + 0.1f;
    const float range = owner.actorStatus().GetAttackRange();
    const float x = owner.position().x;
    const float end = x + rush_forward.x * (distance + range);
    return end > edge ? edge - range - x : end < -edge ? x - range + edge : distance;
}

bool Helper_FSMSkill_Rush::IsAble_RushProcess(Actor& owner) {
    return owner.actorSkill().Rush_anim_event() != nullptr;
}

bool Helper_FSMSkill_Rush::Exist_RushTarget_In_AttackRange(Actor& owner, const Ref<Actor>& target,
                                                           const Vector3& rush_forward) {
    if (!Stands(target)) return false;
    if (Vector3::Dot(rush_forward, (target->position() - owner.position()).Normalized()) < 0) return false;
    const float x = owner.position().x;
    return ExtendMath::IsBetween(target->position().x, x,
                                 x + rush_forward.x * owner.actorStatus().GetAttackRange());
}

Ref<Actor> Helper_FSMSkill_Rush::Find_MoveImmuneTarget_In_AttackRange(Actor& owner,
                                                                      const Vector3& rush_forward,
                                                                      float& distMoveImmuneTarget) {
    distMoveImmuneTarget = 0;
    Ref<Actor> nearest;
    for (const Ref<Actor>& unit : owner.battleStage()->GetActorList(owner.GetActorTargetType())) {
        if (!Exist_RushTarget_In_AttackRange(owner, unit, rush_forward) ||
            !owner.actorSkill().ExistBlockRushKnockBack(unit))
            continue;
        const float distance = std::abs(owner.position().x - unit->position().x);
        if (nearest && distance >= distMoveImmuneTarget) continue;
        nearest = unit;
        distMoveImmuneTarget = distance;
    }
    return nearest;
}

Ref<Actor> Helper_FSMSkill_Rush::Find_MoveImmuneTarget_In_AttackRange_Old(Actor&, const Vector3&,
                                                                          float& distMoveImmuneTarget) {
    distMoveImmuneTarget = 0;
    Log::Error("--tavi fix : Find_MoveImmuneTarget_In_AttackRange_Old");
    return nullptr;
}
