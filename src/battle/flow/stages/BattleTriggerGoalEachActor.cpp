#include "battle/flow/stages/BattleTriggerGoalEachActor.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(BattleTriggerGoalEachActor, BattleTriggerBase, FIELDS(validRange))

void BattleTriggerGoalEachActor::OnRun() {
    if (!GetPlayerGoal(0)) LogEmpty();
}

bool BattleTriggerGoalEachActor::UpdateTrigger() {
    int32_t index = 0;
    for (const Ref<Actor>& unit : _stage->GetActorList(ActorType::Player)) {
        const Ref<Transform> goal = GetPlayerGoal(index++);
        if (!goal || !BattleStage::IsHero(*unit) || !unit->IsStanding()) continue;
        if (Vector3::Distance(unit->position(), goal->GetPosition()) > validRange) return true;
    }
    return false;
}

Ref<Transform> BattleTriggerGoalEachActor::GetPlayerGoal(int32_t index) const {
    const size_t count = GetObject()->GetChildCount();
    if (count == 0) return nullptr;
    return &GetObject()->GetChild(std::min(static_cast<size_t>(index), count - 1))->GetTransform();
}
