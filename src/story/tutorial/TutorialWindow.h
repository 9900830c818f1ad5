#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector3.h"
#include "engine/world/Event.h"
#include "story/tutorial/TutorialTypes.h"
#include "ui/windows/WindowUI.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class BaseTutorialTask;
class TutorialData;
class TutorialDialog;
class TutorialDragEffect;
class TutorialMessageBox_Skip;

// Lies over the screen on a canvas of its own, which outlives scenes, and works through the tasks of TutorialMgr's
// entry: each begins when the one before has reported its end through `Task`. It holds the parts that tasks show.
// Between two entries it stays open with nothing shown.
class TutorialWindow : public WindowUI {
    DESCRIBED_COMPONENT
public:
    void CloseWindow() override;  // for good: the next entry loads another
    void OnClickCloseButton() {}

    // ---- Stepping ----

    void AskWhetherToPlay();
    // Begins the manager's entry; with `force` also when it runs already.
    void UpdateTutorialData(bool force);
    void RunTaskProcess();  // the routine of the current task, until that ends
    void Task(TutorialTaskType type, const Ref<SceneObject>& obj = nullptr);  // `obj`: its clone, which goes
    void LeaveOutNextTask(const std::string& value);                          // if that is its value
    void Skip_Task();
    void Force_End_Task();
    Shared<BaseTutorialTask> GetCurTask() const;
    int32_t GetCurTaskType() const;  // a TutorialTaskType; -1 without a task
    int32_t GetCurTaskStep() const { return _taskStep; }

    void OnTouchInput() { eventWaitInputTouch.Raise(); }
    Event<> eventWaitInputTouch;  // a tap on the blocker or the catcher

    // ---- The narrator ----

    void OpenDialog(TutorialTaskType type, const std::string& text);
    void CloseDailog(TutorialTaskType type);
    void SetTutorialNarrtor(const std::string& text);
    // "Battle", "High", "Middle", "Upper", or else at the bottom.
    void PlaceNarrator(const std::string& place);
    // On the side that the kind names.
    void LoadDialogHeroImage(TutorialTaskType type, const std::string& path);
    void UnloadDialogHeroImage();
    static std::string GetNarrtorName(const std::string& path);
    void LoadHelpImage(const std::string& path);
    void UnloadHelpImage();

    // ---- Clones. One lies over its target, and follows it. ----

    void FindCanvas(const Ref<SceneObject>& target, bool highlight);  // makes the place for it
    void SetButtonObject(const Ref<SceneObject>& clone);
    void SetSelectArrow(const Ref<SceneObject>& clone);
    void DestroyObject();
    void Dim();  // the screen, as long as a step points at something
    // As the main camera shows that.
    void PlaceOver(const Ref<SceneObject>& part, const Vector3& pointOfWorld);

    Ref<SceneObject> BlockBackGround;
    Ref<SceneObject> TouchBackGround;
    Ref<SceneObject> BGObject;  // dims the screen
    Ref<SceneObject> HighlightObject;
    Ref<SceneObject> AdventureButton;
    Ref<SceneObject> SelectArrow;
    Ref<SceneObject> SelectFrame;  // for a target that brings no effect of its own
    Ref<TutorialDragEffect> DragEffect;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    void Process_Task();
    void End_Task();
    void StopTask();
    void EndList();
    void FollowTarget();

    Ref<SceneObject> NarratorObj;
    Ref<Text> helpText;
    Ref<Text> helpName;
    Ref<Image> helpNarrtor;
    Ref<TutorialDialog> Dialog;
    Ref<SceneObject> TouchObject;
    Ref<TutorialMessageBox_Skip> SkipBox;

    Shared<TutorialData> _curTutorialData;
    std::vector<Shared<BaseTutorialTask>> _taskList;
    int32_t _taskStep = 0;
    RoutineHandle _taskProcess;

    Ref<SceneObject> _target;
    Ref<SceneObject> _clone;
    std::vector<Ref<SceneObject>> parentList;  // the target's ancestors below its canvas, the nearest first
    std::vector<Ref<SceneObject>> copyList;    // an empty mirror of each
    Ref<SceneObject> _buttonParent;
    bool _isDimForNothing = false;  // what the last step pointed at has gone
};
