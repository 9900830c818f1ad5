#pragma once

#include <vector>

#include "story/tutorial/tasks/BaseTutorialTask.h"

namespace engine {
class Text;
}

// Has the player press the control of that name. A clone of it lies above the blocker, with an arrow. The clone
// is only a picture: its press is passed to the real control, which so acts as it always does, and once.
// With "/Lobby" behind the name a mission's shortcut only leads to the lobby.
class TutorialTask_TouchButton : public TutorialRoutineTask {
public:
    using TutorialRoutineTask::TutorialRoutineTask;

    Routine OnProcess() override;

protected:
    void End() override;

private:
    struct PairedText {
        Ref<Text> real, copied;
        std::string last;  // what the real one said
    };

    Ref<SceneObject> FindTarget() const;
    void MakeTouchButton(const Ref<SceneObject>& target);
    void PairTexts();
    void FollowTexts();
    void PrepareTarget();
    void DressClone();
    void UnLockEffect();
    void SelectEffect();
    void Press();
    void OnTouch();

    Ref<SceneObject> _go;
    Ref<SceneObject> _copy;
    std::vector<PairedText> _texts;
    bool _isTouch = false;
};
