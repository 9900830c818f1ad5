#include "battle/flow/stages/BattleTriggerBase.h"

#include "battle/flow/stages/BattleStage.h"
#include "presentation/cameras/SmoothFollowEvent.h"

DESCRIBE_COMPONENT(BattleTriggerBase, Component, FIELDS(linkedTrigger, cameraSetting))

void BattleTriggerBase::Run(BattleStage& stage) {
    _stage = &stage;
    if (cameraSetting) cameraSetting->ApplyCameraSettings();
    OnRun();
    if (linkedTrigger) linkedTrigger->Run(stage);
}

void BattleTriggerBase::LogEmpty() const { Log::Error("empty battle trigger : " + GetName()); }
