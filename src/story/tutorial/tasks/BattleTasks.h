#pragma once

#include "story/tutorial/tasks/BaseTutorialTask.h"

// The tasks of a battle. One that waits for something in a sector drops its entry when that sector ends first.

class TutorialTask_Pause : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
};

class TutorialTask_Resume : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
};

// Only marks a place in the script.
class TutorialTask_RunSkill : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
};

// "battle_selct_target_mode": shows the switch of the target mode.
class TutorialTask_ShowUI : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

// "null": the heroes walk up to their targets. An id: the player plays until such an enemy is there.
class TutorialTask_MeetEnemy : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;
};

// Points at the enemy of that index until the main hero aims at him, or he is dead or out of sight.
class TutorialTask_EnemyTarget : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;

protected:
    void End() override;
};

// The player plays until the energy is full: with "null" that of the main hero, else of the enemy of that id.
class TutorialTask_WaitFullEnergy : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;
};

// The player plays until the sector is over.
class TutorialTask_WaitEndSector : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;
};
