#include "core/loading/LoadScene.h"

#include "assets/IconCacheMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/loading/LoadTask_GameInitialize.h"
#include "core/loading/LoadTask_Scene_AssetBundle.h"
#include "core/loading/LoadTask_WaitForBattle.h"
#include "core/loading/SceneNameConst.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "lobby/LobbyScrollEnv.h"
#include "net/QWNetworkMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadScene, Component, FIELDS(loadPageType, loadSceneList), OPERATIONS(OnLoadSceneList))

namespace {

void PushBundleScene(AssetBundleSceneType type, const std::string& path, const std::string& scene,
                     const std::string& descriptionKey) {
    const Shared<LoadTask_Scene_AssetBundle> task = MakeShared<LoadTask_Scene_AssetBundle>();
    task->AddSceneData(type, path, scene, descriptionKey);
    LoadTaskMgr::Instance()->PushTask(task);
}

bool HasScene(const GDS_BattleMap& map) {
    std::string bundle = AssetBundleMgr::Instance()->GetBundleName(AssetBundleSceneType::Level);
    if (!map.ResPath.empty()) bundle += "/" + map.ResPath + "/" + map.ResFile;
    return BundleMgr::HasScene(bundle, map.ResFile);
}

void SwitchOffScenes() {
    std::vector<Scene*> scenes = Scenes::Loaded();
    scenes.pop_back();  // the survivors' own
    for (const Scene* scene : scenes)
        for (const Ref<SceneObject>& root : scene->GetRoots())
            if (root) root->SetActive(false);
}

}  // namespace

void LoadScene::NextScene(LoadPageType load_page_type) { LoadNeighbour(1, load_page_type); }
void LoadScene::PreviousScene(LoadPageType load_page_type) { LoadNeighbour(-1, load_page_type); }

void LoadScene::LoadNeighbour(int32_t step, LoadPageType load_page_type) {
    const int32_t index = Scenes::ActiveSceneIndex() + step;
    if (index < 0 || index >= Scenes::Count())
        return Log::DebugError("invalid sceneIndex(" + std::to_string(index) + ")");
    if (!LoadTaskMgr::Instance()->BeginPush()) return;
    const Shared<LoadTask_Scene_Async> task = MakeShared<LoadTask_Scene_Async>();
    task->AddSceneData(index, {});
    LoadTaskMgr::Instance()->PushTask(task);
    LoadTaskMgr::Instance()->EndPush(load_page_type);
}

void LoadScene::GotoGameInitialize() {
    SoundMgr::Instance()->PlayBGM_Intro();
    if (!LoadTaskMgr::Instance()->BeginPush()) return;
    LoadTaskMgr::Instance()->PushTask(MakeShared<LoadTask_GameInitialize>());
    LoadTaskMgr::Instance()->EndPush(LoadPageType::LoadPage_Intro);
}

void LoadScene::PushLoginScene() {
    PushBundleScene(AssetBundleSceneType::Login, {}, SceneNameConst::LOGIN_UI, {});
}

void LoadScene::GotoRelogin() {
    if (!LoadTaskMgr::Instance()->BeginPush()) return;
    PushLoginScene();
    LoadTaskMgr::Instance()->EndPush(LoadPageType::LoadPage_Normal);
}

void LoadScene::PushLobbyScene() {
    PushBundleScene(AssetBundleSceneType::LobbyAlways, {}, SceneNameConst::LOBBY, "ui_load_lobby");
}

void LoadScene::GotoLobby() {
    if (Log::IsDebugBuild()) Log::Info("--tavi : LoadScene : GotoLobby enter");
    if (!LoadTaskMgr::Instance()->BeginPush()) return Log::Error("-- Failed BeginPush : GotoLobby.");
    PushLobbyScene();
    LoadTaskMgr::Instance()->EndPush(LoadPageType::LoadPage_Lobby);
    *LobbyScrollEnv::forceMemberUpdate = true;
}

bool LoadScene::OnLoadBattleStage(const Shared<BattleHandle>& _handle, bool restartStage) {
    if (!_handle) {
        Log::DebugError("invalid battleStageHandle");
        return false;
    }
    const Ref<LoadTaskMgr> tasks = LoadTaskMgr::Instance();
    if (tasks->IsLoading) return false;

    LoadPageType page = LoadPageType::LoadPage_Normal;
    if (restartStage) {
        tasks->BeginPush();
        RestartBattleStage(*_handle);
    } else {
        const Shared<BattleHandle> selected = BattleDataMgr::Instance()->selectedBattleHandle();
        const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(selected->curMapID());
        // Once the change has begun all windows are gone, and without a scene nothing would take their place.
        if (!map || !HasScene(*map)) {
            Log::Error((map ? "No map scene : " : "No map script : ") + std::to_string(selected->curMapID()));
            Helper_MsgBox::LocalizeDefault({}, "msgbox_err_title", "msgbox_invalid_map_err_desc");
            return false;
        }
        tasks->BeginPush();
        if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
            stage->CurBattleUI = nullptr;
        PushBundleScene(AssetBundleSceneType::Level, map->ResPath, map->ResFile, {});
        if (map->MapType == GDE_MapType::Intro) page = LoadPageType::LoadPage_Prologue;
    }
    tasks->PushTask(MakeShared<LoadTask_WaitForBattle>());
    tasks->EndPush(page);
    return true;
}

void LoadScene::RestartBattleStage(BattleHandle& handle) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    // `isLast`: whether the windows beneath, or the lobby, come back after it.
    const auto close = [&](WindowType type, WindowType named, bool isLast) {
        if (const Ref<MainWindow> window = windows->GetWindowUI(type))
            windows->iCloseRemoveMainWindow(window, !isLast);
        else
            Log::Info("empty closing window " + EnumText(named));
    };
    close(WindowType::winReward, WindowType::winReward, true);
    close(UIMgr::GetPrepareWindowType(handle.curMapType()), WindowType::combatPrepare, false);

    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    stage->SetVisible_CombatPrepareArea(false);
    windows->SetActiveUIView();
    stage->Restart();
}

void LoadScene::GotoRestart() {
    if (Scenes::ActiveSceneName() == SceneNameConst::RESTART) return;
    // The restart must get through whatever has failed before it.
    const auto attempt = [](auto step) { Log::Guarded("before the restart", step); };
    attempt([] { LoadTaskMgr::Instance()->Halt(); });  // its scene would take the place of the restart's
    attempt(
        [] { QWNetworkMgr::Instance()->StopAllRoutines(); });  // a reply would still fill a game that ends
    attempt([] { UIMgr::Instance()->CloseAllUI(false); });
    attempt([] { IconCacheMgr::Instance()->ClearCache(); });
    attempt([] { ObjectPoolMgr::Instance()->Clear(); });
    attempt(SwitchOffScenes);  // one that has just been loaded would still begin
    Scenes::Load(SceneNameConst::RESTART);
}

void LoadScene::OnLoadSceneList() {
    if (!LoadTaskMgr::Instance()->BeginPush()) return;
    const Shared<LoadTask_Scene> task = MakeShared<LoadTask_Scene>();
    task->sceneList = std::exchange(loadSceneList, {});
    LoadTaskMgr::Instance()->PushTask(task);
    LoadTaskMgr::Instance()->EndPush(loadPageType);
}
