#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Listening.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Shared.h"
#include "story/tutorial/TutorialTypes.h"

class TutorialWindow;

// One step of an entry. It runs once: the TutorialWindow begins it with the blocker shown, and goes on when it
// has finished. Each kind of the script is the class of its name; as it stands, a task ends at once.
class BaseTutorialTask : public SharedSelf<BaseTutorialTask> {
public:
    explicit BaseTutorialTask(TutorialTaskType type, const std::string& scriptValue = {});
    virtual ~BaseTutorialTask() = default;

    void OnBeginProcess(const Ref<TutorialWindow>& window);
    void OnEndProcess();          // however it came to an end
    virtual Routine OnProcess();  // for the kinds that ask the window to run it

    const TutorialTaskType taskType;
    const std::string value;   // the script's value up to the first "/",
    const std::string param1;  // and from there to the second

protected:
    virtual void Process() { Finish(); }
    virtual void End() {}

    // These do nothing once it is over.
    void Finish(const Ref<SceneObject>& clone = nullptr);
    void Drop();  // the whole entry: what it needs is not there, or will not come

    // Until it is over.
    template <class AnyEvent> void Listen(AnyEvent& event, typename AnyEvent::Listener listener) {
        _listening.Add(event, std::move(listener));
    }
    void FinishAtTouch();
    void Block(bool on);
    int32_t Number() const;  // the value; 0 when it is none

    Ref<TutorialWindow> _window;

private:
    bool IsRunning() const { return _window && !_isOver; }

    bool _isOver = false;
    Listening _listening;
};

// The kinds whose work is all in their routine.
class TutorialRoutineTask : public BaseTutorialTask {
public:
    using BaseTutorialTask::BaseTutorialTask;

protected:
    void Process() override;
};
