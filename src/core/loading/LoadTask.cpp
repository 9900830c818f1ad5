#include "core/loading/LoadTask.h"

#include "core/loading/LoadTaskMgr.h"

void LoadTask::OnTaskDone() {
    _progress = 1;
    _isDone = true;
}

void LoadTask::SetProgress(float value) { _progress = std::min(value, 1.0f); }

void LoadTask::IncreaseProgress(float maxProgress, float interval) {
    _progress = std::min({maxProgress, _progress + interval, 1.0f});
}

Routine LoadTask::WaitProgress(float yieldProgress, float interval) {
    while (_progress < yieldProgress) {
        SetProgress(_progress + interval);
        co_await NextFrame();
    }
}

void LoadTask::SetDescription(const std::string& desc) { LoadTaskMgr::Instance()->SetDescription(desc); }

void LoadTask::SetDescription_Locale(const std::string& key, const std::vector<std::string>& arg) {
    LoadTaskMgr::Instance()->SetDescription_Locale(key, arg);
}
