#include "battle/flow/stages/BattleSector.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTriggerSpawn.h"
#include "battle/states/ActorFSM_End.h"
#include "core/managers/TimeMgr.h"
#include "presentation/cameras/SmoothFollowEvent.h"

DESCRIBE_COMPONENT(BattleSector, Component, FIELDS())

void BattleSector::Enter() {
    _triggers.clear();
    _index = _wave = 0;
    const std::vector<Ref<BattleTriggerBase>> triggers = GetTriggers();
    if (!triggers.empty() && triggers.front()->cameraSetting)
        triggers.front()->cameraSetting->ApplyCameraSettings();
}

void BattleSector::Begin(BattleStage& stage) {
    _stage = &stage;
    _triggers = GetTriggers();
    if (_triggers.empty()) return Log::Error("battle sector without triggers : " + GetName());
    RunTrigger();
}

bool BattleSector::UpdateSector() {
    const Ref<BattleTriggerBase> trigger = curTrigger();
    if (!trigger) return false;
    BattleMsgMgr::Instance()->CheckField(*_stage, _wave);
    if (trigger->linkedTrigger) trigger->linkedTrigger->UpdateTrigger();
    if (trigger->UpdateTrigger()) return true;
    EndTrigger();
    if (IsLastTrigger(trigger)) return false;
    ++_index;
    RunTrigger();
    return true;
}

void BattleSector::RunTrigger() {
    if (RefCast<BattleTriggerSpawnMonster>(curTrigger())) ++_wave;
    curTrigger()->Run(*_stage);
}

void BattleSector::EndTrigger() {
    _stage->_onEndTriggerTime = TimeMgr::Instance()->GetTime();
    if (!RefCast<BattleTriggerSpawnMonster>(curTrigger())) return;
    for (const Ref<Actor>& monster : BattleStage::Actors(_stage->GetActorList(ActorType::Enemy)))
        if (monster->IsStanding()) monster->ChangeState(ActorFSM_Die::Instance());
    BattleMsgMgr::Instance()->OnWaveEnd(_wave);
}

Transform& BattleSector::GetPlace(size_t index) const {
    const Ref<SceneObject> places = GetObject()->FindChild("places");
    if (!places || places->GetChildCount() == 0) return GetTransform();
    return places->GetChild(std::min(index, places->GetChildCount() - 1))->GetTransform();
}

Ref<BattleTriggerBase> BattleSector::curTrigger() const {
    return _triggers.empty() ? nullptr : _triggers[static_cast<size_t>(_index)];
}

bool BattleSector::IsLastTrigger(const Ref<BattleTriggerBase>& trigger) const {
    return !_triggers.empty() && _triggers.back() == trigger;
}
