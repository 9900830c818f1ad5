#pragma once

#include "battle/flow/stages/BattleStage.h"

class SkillInfo;

// The prologue: a new player's first battle, with heroes lent to him. It is fought between the login reply and
// its processing, so the server hears only that it was won.
class BattleStage_Intro : public BattleStage {
    DESCRIBED_COMPONENT
public:
    bool IsIntroBattle() const override { return true; }
    int32_t GetLeastHP(const Actor& unit) const override;

    int32_t finishStoryID = 0;      // told when the heroes stand before the last boss
    int32_t finishSkillID = 0;      // with which the hero who knows it answers
    Ref<SceneObject> resultWindow;  // switched off; leads from a defeat back to the login

protected:
    void OnEnable() override;
    void PrepareTeam() override;
    Routine OnProcess_Cache() override;
    Routine OnProcess_WaitForStart() override;
    void UpdateBattleStage() override;
    Routine OnProcess_Defeat() override;
    Routine OnProcess_Result(BattleFinishType type, bool isFinishMap) override;
    void OnEnteredNextSector() override;

private:
    void OnClosePrologue() { _isPrologueClosed = true; }
    Routine StartFinishPrologue();
    Routine StrikeDownBoss(Shared<SkillInfo> skill);
    bool IsReadyForFinish() const;
    Shared<SkillInfo> FindFinishSkill() const;  // of the hero who knows it, while he stands
    Routine OnProcess_Win();

    bool _isPrologueClosed = false;
    bool _isFinishStarted = false;
};
