#pragma once

#include "story/tutorial/tasks/BaseTutorialTask.h"

// The tasks that open and close windows, or wait for what the player does in them.

// Out of a battle it leads to the lobby first.
class TutorialTask_OpenWindow : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
    Routine OnProcess() override;

protected:
    void Process() override;
};

class TutorialTask_CloseWindow : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

class TutorialTask_OpenSubWindow : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
    Routine OnProcess() override;

protected:
    void Process() override;
};

class TutorialTask_CloseSubWindow : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

// Opens the hero window on the hero of that id, and does not wait for it.
class TutorialTask_SelectLobbyActor : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

// "1010,1": waits for the reply that raises that hero's first style to that level.
class TutorialTask_LearnSkill : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;
};

// Waits until the player has a name.
class TutorialTask_CreateNickName : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};
