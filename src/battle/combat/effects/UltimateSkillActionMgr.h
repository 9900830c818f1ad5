#pragma once

#include <string>

#include "core/SingletonComponent.h"

class Actor;
class UltimateSkillAction;

// Plays the cut-in of an ultimate skill while everybody else stands still.
class UltimateSkillActionMgr : public SingletonComponent<UltimateSkillActionMgr> {
    DESCRIBED_COMPONENT
public:
    bool CreateUltimateSkillAction(const Ref<Actor>& owner,
                                   const std::string& skillName);  // false: none to show
    void ReleaseCurUltimateSkillAction();
    void PauseAllActor(bool pause);

protected:
    void ReleaseInstance() override;
};
