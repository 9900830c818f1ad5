#pragma once

#include "story/tutorial/tasks/BaseTutorialTask.h"

// The tasks that point at something.

// Lays the window's button over a place of the lobby.
class TutorialTask_TouchObject : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;
    Routine OnProcess() override;

protected:
    void Process() override;
    void End() override;

private:
    void OnTouch();
    Ref<SceneObject> _go;
};

// Shows how to drag, until the player has moved the view of the yard. Only that takes his finger meanwhile.
class TutorialTask_Drag : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;
    Routine OnProcess() override;

protected:
    void End() override;
};

// Lets a frame blink until OffHighlightObject. With "_touch" in its name, and for the two frames of the reward
// window, it waits for a tap instead.
class TutorialTask_HighlightObject : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;

private:
    static Ref<SceneObject> GetHighlightObject(const std::string& name);
    bool IsOfRewardWindow() const;
    void SetAnchor_OriginToCopy();
    void OnTouch();
    Ref<SceneObject> _go;
    Ref<SceneObject> _copy;
};

class TutorialTask_OffHighlightObject : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};
