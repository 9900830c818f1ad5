#pragma once

#include "battle/actor/ActorTypes.h"
#include "core/Game.h"
#include "core/storage/SelectTargetMode.h"
#include "engine/math/Vector2.h"
#include "engine/world/Object.h"

class Actor;
class BattleStage;

// The enemy whom the player has picked, or whom his hero attacks, and the rings and frames that show it. The
// stage owns it, and others reach it through the stage.
class BattleTargets {
public:
    explicit BattleTargets(BattleStage& stage) : _stage(stage) {}

    SelectTargetMode mode() const { return _selectTargetMode; }
    void SetSelectTargetMode(SelectTargetMode mode, bool store);
    void ToggleSelectTargetMode();

    const Ref<Actor>& selected() const { return _selectedTarget; }
    bool IsTeamTarget() const { return _isTeamTarget; }
    void setSelectedTarget(const Ref<Actor>& target, bool setForceTarget, bool forceShowMainActorTarget);
    void SelectAt(const Vector2& onScreen);  // the nearest enemy there, unless the interface covers him
    void UpdateMainActorTarget();

    void MarkMainActor();
    void ReleaseTargetMark(ActorType type);
    void ReleaseOtherPlayerTargetMark(const Ref<Actor>& except);
    void ReleaseSelectUI();

private:
    BattleStage& _stage;
    Ref<Actor> _selectedTarget;
    SelectTargetMode _selectTargetMode = SelectTargetMode::TargetOfMainActor;
    bool _isTeamTarget = false;  // the player has picked the selected target for all
};
