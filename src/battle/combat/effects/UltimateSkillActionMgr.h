#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/world/Hold.h"

namespace engine {
class Camera;
}

class Actor;
class BattleStage;
class UltimateSkillAction;
class SkillInfo;

// Plays the cut-in of an ultimate skill while everybody else stands still: for each hero when the player fires his
// first one of a battle.
class UltimateSkillActionMgr : public SingletonComponent<UltimateSkillActionMgr> {
    DESCRIBED_COMPONENT
public:
    // False when there is none to show.
    bool CreateUltimateSkillAction(const Ref<Actor>& owner, const std::string& skillName);
    void ReleaseCurUltimateSkillAction();
    void PauseAllActor(bool pause);  // holds the battle's clock, which leaves its course as it was

    void OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill);

protected:
    void OnUpdate() override;
    void ReleaseInstance() override { _curAction = nullptr; }

private:
    bool IsWorthACutIn(Actor& owner, const SkillInfo& skill);

    Ref<UltimateSkillAction> _curAction;
    Ref<BattleStage> _curStage;  // of the unit that it shows
    Ref<Camera> _camera;         // the battle's
    float _curFov = 0;           // its own, which a cut-in may change
    int32_t _curLayers = 0;      // that it draws
    Hold _pause;
    Ref<Actor> _next;             // whose cut-in begins with the next frame
    std::vector<uint64_t> _seen;  // the heroes who have had theirs
    uint64_t _seenBattle = 0;     // in the battle of this seed
};
