#pragma once

#include "story/tutorial/tasks/BaseTutorialTask.h"

// The tasks that tell and show.

// Who speaks from now on; the value is his portrait.
class TutorialTask_L_LoadHeroImage : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

class TutorialTask_R_LoadHeroImage : public TutorialTask_L_LoadHeroImage {
public:
    using TutorialTask_L_LoadHeroImage::TutorialTask_L_LoadHeroImage;
};

class TutorialTask_UnloadHeroImage : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

// Shows the text of a key until a tap. The box stays until CloseDialog. What stands behind "/" in the
// key, like "High", places it (TutorialWindow::PlaceNarrator).
class TutorialTask_L_OpendDialog : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

class TutorialTask_R_OpendDialog : public TutorialTask_L_OpendDialog {
public:
    using TutorialTask_L_OpendDialog::TutorialTask_L_OpendDialog;
};

// Takes the help image along.
class TutorialTask_CloseDialog : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

class TutorialTask_HelpImage : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};

// Waits for a tap, but at most half as many seconds as the value says. With 0 only a tap ends it; "null" does not wait.
class TutorialTask_WaitInputTouch : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
    Routine OnProcess() override;

protected:
    void Process() override;
    void End() override;
};

// Tells the story of that id above the blocker.
class TutorialTask_ShowDialog : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;

protected:
    void End() override;

private:
    Ref<SceneObject> _dialog;
    Ref<SceneObject> _dialogsParent;
};

// Walks through the help bubbles of the screen, one at each tap.
class TutorialTask_ShowHelp : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;

protected:
    void End() override;
};

// Only marks a place in the script.
class TutorialTask_CloseMessageBox : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
};

// Drops the entry and closes the window: for one that was completed as it began.
class TutorialTask_TutorialEnd : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
};
