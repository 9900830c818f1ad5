#include "battle/flow/stages/BattleTriggerSkill.h"

#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"

DESCRIBE_COMPONENT(BattleTriggerSkill, BattleTriggerBase, FIELDS())

void BattleTriggerSkill::RunSkillTrigger(int32_t id) {
    const std::vector<Ref<BattleTriggerBase>> triggers = ComponentsOfChildren<BattleTriggerBase>(*this);
    const auto count = static_cast<int32_t>(triggers.size());
    if (id == 0 && count > 0) id = RandomizerBattle::Rand(1, count);
    if (id < 1 || id > count || !_stage) return;
    const Ref<BattleTriggerBase> trigger = triggers[static_cast<size_t>(id - 1)];
    std::erase(_running, trigger);
    _running.push_back(trigger);
    trigger->Run(*_stage);
}

bool BattleTriggerSkill::UpdateTrigger() {
    std::erase_if(_running, [](const Ref<BattleTriggerBase>& trigger) { return !trigger->UpdateTrigger(); });
    return !_running.empty();
}
