#include "core/loading/LoadTaskMgr.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "core/loading/LoadPage.h"
#include "core/loading/LoadTask_WaitForBattle.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(LoadTaskMgr, SingletonComponent<LoadTaskMgr>, FIELDS())

bool LoadTaskMgr::InitInstance() { return true; }

// ---- Filling a batch ----

bool LoadTaskMgr::BeginPush() {
    if (IsLoading) return false;
    IsPushing = true;
    return true;
}

void LoadTaskMgr::PushTask(const Task& task) {
    if (!IsPushing) return Log::DebugError("you must call function(BeginPush)");
    const auto type = static_cast<size_t>(task->taskType);
    if (type >= _loadTaskListArray.size()) return Log::DebugError("invalid task");
    if (task->taskType == LoadTaskType::Scene && !_loadTaskListArray[type].empty())
        return Log::DebugError("invalid LoadTaskType.Scene");
    _loadTaskListArray[type].push_back(task);
}

void LoadTaskMgr::PushTask(const std::vector<Task>& taskList) {
    if (!IsPushing) return Log::DebugError("you must call function(BeginPush)");
    for (const Task& task : taskList) PushTask(task);
}

void LoadTaskMgr::EndPush(LoadPageType load_page_type) {
    if (!IsPushing) return Log::DebugError("Failed EndPush()");
    IsPushing = false;
    if (GetValidTaskTypeCount() > 0) LoadStart(load_page_type);
}

int32_t LoadTaskMgr::GetValidTaskTypeCount() const {
    int32_t count = 0;
    for (const std::vector<Task>& tasks : _loadTaskListArray) count += tasks.empty() ? 0 : 1;
    return count;
}

int32_t LoadTaskMgr::GetTotalTaskCount() const {
    size_t count = 0;
    for (const std::vector<Task>& tasks : _loadTaskListArray) count += tasks.size();
    return static_cast<int32_t>(count);
}

// ---- Running it ----

void LoadTaskMgr::LoadStart(LoadPageType load_page_type) {
    if (IsLoading) return;
    IsLoading = true;
    if (Time::GetScale() != 1) Time::SetScale(1);
    if (CreateLoadPage(load_page_type) && _loadPage->OpenLoadPage()) return;
    RemoveLoadPage();  // one that did not open would never say that it has closed
    OnLoadStart();
}

void LoadTaskMgr::OnLoadStart() {
    if (!_isHalted) StartRoutine(OnLoadProcess());
}

void LoadTaskMgr::Halt() {
    _isHalted = IsLoading = true;
    StopAllRoutines();
}

Routine LoadTaskMgr::OnLoadProcess() {
    const auto total = static_cast<float>(GetTotalTaskCount());
    const float share = 1 / total;
    float finished = 0;
    float shown = 0;
    Send_Progress(0);
    Send_Description({});

    for (size_t type = 0; type < _loadTaskListArray.size(); ++type) {
        co_await NextFrame();
        for (size_t i = 0; i < _loadTaskListArray[type].size(); ++i) {
            const Task task = _loadTaskListArray[type][i];
            _currentTask = task;
            StartRoutine(task->OnProcess());
            while (!task->isDone()) {
                const float progress = finished / total + share * task->progress();
                if (progress > shown) {
                    shown = progress;
                    Send_Progress(progress);
                }
                co_await NextFrame();
            }
            _currentTask = nullptr;
            finished += 1;
            co_await NextFrame();
        }
    }

    Send_Progress(1);
    co_await WaitSeconds(0.2f);
    Send_Description({});
    LoadFinish();
}

void LoadTaskMgr::LoadFinish() {
    for (std::vector<Task>& tasks : _loadTaskListArray)
        for (const Task& task : std::exchange(tasks, {})) task->Destory();
    if (!IsLoading) return;
    if (_loadPage)
        _loadPage->CloseLoadPage();
    else
        OnLoadFinish();
}

void LoadTaskMgr::OnLoadFinish() {
    RemoveLoadPage();
    IsLoading = false;
    BundleMgr::UnloadUnusedAssetBundles();
}

// ---- The page ----

bool LoadTaskMgr::CreateLoadPage(LoadPageType load_page_type) {
    if (load_page_type == LoadPageType::None || load_page_type == _curLoadPageType) return false;
    RemoveLoadPage();

    // The intro page covers the downloads, so it ships with the program; the others come with them.
    const std::string name = EnumText(load_page_type);
    _curLoadPagePrefab = load_page_type == LoadPageType::LoadPage_Intro
                             ? ResourceMgr::Instance()->LoadResource<Template>(ResourceType::LoadPage, name)
                             : ResourceMgr::Instance()->LoadAsset<Template>(AssetBundleType::LoadPage, name,
                                                                            {ResExtension::PREFAB});
    if (!_curLoadPagePrefab) return false;

    _curLoadPageType = load_page_type;
    const Ref<SceneObject> page = _curLoadPagePrefab->MakeCopy(GetObject());
    page->SetActive(true);
    page->SetAsLastSibling();
    _loadPage = page->GetComponent<LoadPage>();
    if (!_loadPage) {
        Destroy(page);
        return false;
    }
    _loadPage->SetLoadPageEventFunc(Bind<&LoadTaskMgr::OnLoadStart>(this),
                                    Bind<&LoadTaskMgr::OnLoadFinish>(this));
    return true;
}

void LoadTaskMgr::RemoveLoadPage() {
    if (_curLoadPageType == LoadPageType::None) return;
    if (_loadPage) _loadPage->DestoryLoadPage();
    if (_curLoadPagePrefab && _curLoadPageType != LoadPageType::LoadPage_Intro)
        AssetBundleMgr::Instance()->UnloadAsset(_curLoadPagePrefab);
    _curLoadPageType = LoadPageType::None;
    _curLoadPagePrefab = nullptr;
    _loadPage = nullptr;
}

void LoadTaskMgr::SetDescription(const std::string& desc) {
    if (IsLoading) Send_Description(desc);
}

void LoadTaskMgr::SetDescription_Locale(const std::string& key, const std::vector<std::string>& arg) {
    if (IsLoading) Send_Description(key.empty() ? std::string() : Localized(key, arg));
}

void LoadTaskMgr::SetCopyright() {
    if (_loadPage) _loadPage->SetCopyright();
}

void LoadTaskMgr::SetProgressAddWhenBattleLoading(float add) {
    const Shared<LoadTask_WaitForBattle> battle = SharedCast<LoadTask_WaitForBattle>(_currentTask);
    if (!battle) return;
    if (battle->taskType != LoadTaskType::Custom)
        return Log::Info("battle load is not custom loadtask type !!" + EnumText(battle->taskType));
    const float progress = battle->progress() + add;
    battle->SetProgress(progress >= 1 ? 0.9f : progress);
}
