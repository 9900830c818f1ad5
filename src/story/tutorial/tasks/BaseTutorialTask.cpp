#include "story/tutorial/tasks/BaseTutorialTask.h"

#include "core/util/ExtendUtility.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialWindow.h"

namespace {

std::string First(const std::string& parts) { return parts.substr(0, parts.find('/')); }

std::string Second(const std::string& parts) {
    const size_t cut = parts.find('/');
    return cut == std::string::npos ? "" : First(parts.substr(cut + 1));
}

}  // namespace

BaseTutorialTask::BaseTutorialTask(TutorialTaskType type, const std::string& scriptValue)
    : taskType(type), value(First(scriptValue)), param1(Second(scriptValue)) {}

void BaseTutorialTask::OnBeginProcess(const Ref<TutorialWindow>& window) {
    if (_window || _isOver) return;
    _window = window;
    Process();
}

void BaseTutorialTask::OnEndProcess() {
    if (!IsRunning()) return;
    _isOver = true;
    _listening.End();
    End();
}

Routine BaseTutorialTask::OnProcess() { co_await NextFrame(); }

void BaseTutorialTask::Finish(const Ref<SceneObject>& clone) {
    if (IsRunning()) _window->Task(taskType, clone);
}

void BaseTutorialTask::Drop() {
    if (IsRunning()) TutorialMgr::Instance()->EndTutorial();
}

void BaseTutorialTask::FinishAtTouch() {
    Listen(_window->eventWaitInputTouch, Bind(this, [this] { Finish(); }));
}

void BaseTutorialTask::Block(bool on) { _window->BlockBackGround->SetActive(on); }

int32_t BaseTutorialTask::Number() const { return ExtendUtility::TryParseInt(value, 0); }

void TutorialRoutineTask::Process() { _window->RunTaskProcess(); }
