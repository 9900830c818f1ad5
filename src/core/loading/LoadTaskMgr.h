#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/loading/LoadPageType.h"
#include "core/loading/LoadTask.h"
#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"

namespace engine {
class Template;
}

class LoadPage;

// Carries every change of scene, and the start itself, as a batch of tasks:
//
//     if (!LoadTaskMgr::Instance()->BeginPush()) return;          something loads already
//     LoadTaskMgr::Instance()->PushTask(MakeShared<LoadTask_Scene>());
//     LoadTaskMgr::Instance()->EndPush(LoadPageType::LoadPage_Normal);
//
// The tasks run one at a time, in the order of their types, under a loading page whose progress never falls.
// At the end everything that nobody uses any more is let go.
class LoadTaskMgr : public SingletonComponent<LoadTaskMgr> {
    DESCRIBED_COMPONENT
public:
    using Task = Shared<LoadTask>;

    bool BeginPush();                 // false while a load runs
    void PushTask(const Task& task);  // at most one task of type Scene; further ones are refused
    void PushTask(const std::vector<Task>& taskList);
    void EndPush(LoadPageType load_page_type);  // starts the load, if there is anything to do
    // For a restart: the load ends where it is, and none begins any more. The page stays.
    void Halt();
    bool IsHalted() const { return _isHalted; }

    // From the start of a batch until its page has closed.
    bool IsLoading = false;
    bool IsPushing = false;
    int32_t GetValidTaskTypeCount() const;
    int32_t GetTotalTaskCount() const;

    // ---- What the page shows ----

    void SetDescription(const std::string& desc);
    void SetDescription_Locale(const std::string& key,
                               const std::vector<std::string>& arg = {});  // localised
    void Send_Description(const std::string& desc) { notifyDescription(desc); }
    void Send_Progress(float value) { notifyProgress(value); }
    void Send_DownloadProgress(float value) { notifyDownloadProgress(value); }
    void SetActiveDownloadBar(bool active) { notifyDownloadBarActive(active); }
    void SetCopyright();
    // While a battle map waits for its stage, what gets ready there adds to the progress.
    void SetProgressAddWhenBattleLoading(float add);

    // Set by the page while it is enabled.
    Callback<void(std::string)> notifyDescription;
    Callback<void(float)> notifyProgress;
    Callback<void(float)> notifyDownloadProgress;
    Callback<void(bool)> notifyDownloadBarActive;

    // The bundles are complete: from now on boxes and pages may come from them. Every start begins without.
    inline static Lasting<bool> _isPassedDownloadBundle;

protected:
    bool InitInstance() override;

private:
    void LoadStart(LoadPageType load_page_type);
    bool CreateLoadPage(LoadPageType load_page_type);  // true when a new page was made
    void RemoveLoadPage();
    void OnLoadStart();
    Routine OnLoadProcess();
    void LoadFinish();
    void OnLoadFinish();

    std::array<std::vector<Task>, static_cast<size_t>(LoadTaskType::End)> _loadTaskListArray;
    Task _currentTask;
    bool _isHalted = false;
    LoadPageType _curLoadPageType = LoadPageType::None;
    Ref<Template> _curLoadPagePrefab;
    Ref<LoadPage> _loadPage;
};
