#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"

class Actor;
class BattleStage;
class UltimateSkillAction;

// Plays the cut-in of an ultimate skill while everybody else stands still.
class UltimateSkillActionMgr : public SingletonComponent<UltimateSkillActionMgr> {
    DESCRIBED_COMPONENT
public:
    // False when there is none to show.
    bool CreateUltimateSkillAction(const Ref<Actor>& owner, const std::string& skillName);
    void ReleaseCurUltimateSkillAction();
    void PauseAllActor(bool pause);  // only tells them: the stage's pause is what holds the battle

protected:
    void ReleaseInstance() override { _curAction = nullptr; }

private:
    Ref<UltimateSkillAction> _curAction;
    Ref<BattleStage> _curStage;  // of the unit that it shows
    float _curFov = 0;           // of the main camera, which a cut-in may change
};
