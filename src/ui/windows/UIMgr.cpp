#include "ui/windows/UIMgr.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/platform/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Scene.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "story/StoryMgr.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/MainWindowScene.h"
#include "ui/windows/ReservedUI.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/SubWindowScene.h"

// The windows themselves; the services of the same manager stand in UIMgr_Services.cpp.

namespace {

template <class List, class T> bool Contains(const List& list, const T& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

void LogNoScene(const char* kind, const std::string& type) {
    if (engine::Log::IsDebugBuild())
        engine::Log::Error(std::string("invalid ") + kind + "[windowType : " + type + "]");
}

// Scenes whose window did not come: there is none in them, or a scene change ended them too early. Without
// this they would count as loading for ever, and their windows could never open again.
template <class Shelf> std::vector<decltype(Shelf::Arrival::type)> TakeOverdue(Shelf& windows) {
    constexpr int32_t enoughFrames = 3;  // one for the scene, one for the start hooks, one to spare
    std::vector<decltype(Shelf::Arrival::type)> overdue;
    for (typename Shelf::Arrival& arrival : windows.arriving) {
        if (!arrival.load || arrival.load->isDone) ++arrival.frames;
        if (arrival.frames > enoughFrames) overdue.push_back(arrival.type);
    }
    for (const auto type : overdue) windows.RemoveArrival(type);
    return overdue;
}

// Objects that outlive their scene's turn end with it after all.
void MoveToOldScene(const std::vector<Ref<SceneObject>>& objects) {
    const Ref<SceneObject> container = SceneObject::Create("Old interface");
    container->SetActive(false);
    for (const Ref<SceneObject>& object : objects)
        if (object) object->SetParent(container, false);
}

template <class Shelf> void AddObjects(const Shelf& windows, std::vector<Ref<SceneObject>>& objects) {
    for (const typename Shelf::Loaded& each : windows.loaded)
        if (each.window) objects.push_back(each.window->GetObject());
}

template <class Scenes, class Type> bool CanLoad(Type type) {
    const std::string sceneName = Scenes::GetSceneName(type);
    return !sceneName.empty() &&
           BundleMgr::HasScene(AssetBundleMgr::Instance()->GetBundleName(Scenes::GetBundle(type)), sceneName);
}

bool IsSceneLoaded(const std::string& name) {
    const std::vector<Scene*> scenes = Scenes::Loaded();
    return std::any_of(scenes.begin(), scenes.end(),
                       [&](const Scene* scene) { return scene->GetName() == name; });
}

// Windows whose scene the main scene has ended while they arrived: their pictures go with its bundle.
template <class Shelf> void EndOrphans(Shelf& windows) {
    const std::vector<typename Shelf::Loaded> loaded = windows.loaded;
    for (const typename Shelf::Loaded& each : loaded) {
        if (!each.window || IsSceneLoaded(each.scene)) continue;
        each.window->CloseWindowUI();
        windows.Delist(each.window);
        windows.Forget(each.window);
        Destroy(each.window->GetObject());
    }
}

}  // namespace

// ---- Opening main windows ----

void UIMgr::OpenWindow(WindowType type) {
    if (MainWindowScene::Traits(type).queued)
        TryWindowJob({type, SubWindowType::none, Enum_WindowJob::OPENMAINWINDOW});
    else
        iOpenWindow(type, true);
}

void UIMgr::TryWindowJob(const WindowJobClass& job) {
    _WindowJobQueue.push_back(job);
    if (_WindowJobQueue.size() == 1) StartRoutine(IWindowJob());
}

Routine UIMgr::IWindowJob() {
    while (!_WindowJobQueue.empty()) {
        co_await NextFrame();
        // The jobs behind one that fails still have their turn.
        engine::Log::Guarded("a window job", [this] { Run(_WindowJobQueue.front()); });
        _WindowJobQueue.pop_front();
    }
}

void UIMgr::Run(const WindowJobClass& job) {
    switch (job._JobType) {
        case Enum_WindowJob::OPENMAINWINDOW: return iOpenWindow(job._WindowType, true);
        case Enum_WindowJob::CLOSEMAINWINDOW:
            return iCloseRemoveMainWindow(GetWindowUI(job._WindowType), false);
        case Enum_WindowJob::OPENSUBWINDOW: return iOpenSubWindow(job._SubWindowType, false);
        case Enum_WindowJob::CLOSESUBWINDOW: return;
    }
}

void UIMgr::iOpenWindow(WindowType type, bool _is_close_sub_win) {
    const Ref<MainWindow> window = GetWindowUI(type);
    if (!window) return LoadMainWindowScene(type, false);
    // Another battle or chapter may be chosen now.
    if (type == WindowType::combatPrepare || type == WindowType::adventure) window->CloseWindowUI();
    _windows.List(window);
    RemoveReserveWindowType(type);
    LobbyMgr::Instance()->SetLobbyView(
        type == WindowType::actorInfo ? LobbyViewType::Default : window->GetLobbyViewType(), 0);
    if (!IsActiveWindow(type)) {
        window->OpenWindow();
        _shortcutAfterLessons = nullptr;
        eventOpenWindow.Raise(type);
    }
    CloseOpenWindow(window, false, false);
    if (MainWindowScene::Traits(type).choosesBattle) ForgetPreparedBattle();
    if (_is_close_sub_win) CloseOpenSubWindow(nullptr, true);
}

void UIMgr::ForgetPreparedBattle() {
    RemoveReserveWindowType(WindowType::combatPrepare);
    if (IsOpenWindowList(WindowType::combatPrepare))
        iCloseRemoveMainWindow(GetWindowUI(WindowType::combatPrepare), true);
}

void UIMgr::OpenMainWindowOnly(WindowType type) {
    ClearMainWindow();
    OpenWindow(type);
}

void UIMgr::LoadMainWindowScene(WindowType type, bool bIsPreloading) {
    if (GetWindowUI(type)) return;
    const std::string sceneName = MainWindowScene::GetSceneName(type);
    if (sceneName.empty()) return LogNoScene("mainWindow", EnumText(type));
    if (IsLoadingWindowType(type)) {
        if (!bIsPreloading) UnRegisterPreloadingList(type);
        return;
    }
    if (bIsPreloading) RegisterPreloadingList(type);
    const Shared<SceneLoad> load = AssetBundleMgr::Instance()->LoadLevelAsync(
        MainWindowScene::GetMainWindowBundleSceneType(type), "", sceneName, true);
    if (load)
        _windows.arriving.push_back({type, load});
    else
        UnRegisterPreloadingList(type);
}

void UIMgr::AddWindow(const Ref<MainWindow>& window, bool bOpen) {
    if (!window) return;
    const WindowType type = window->winType();
    if (GetWindowUI(type)) return;
    _windows.loaded.push_back({window, window->GetObject()->GetScene()->GetName()});
    AttachWindow(window->GetObject());
    if (type == lobbyOpenWindowType || bOpen) {
        lobbyOpenWindowType = WindowType::none;
        OpenWindow(type);
    } else if (IsReserveList(type)) {
        AddOpenWindowOrderbyReserveList(window);
    }
}

// Out of its own scene's canvas, whose rest goes, and hidden.
void UIMgr::AttachWindow(const Ref<SceneObject>& window) {
    const Ref<SceneObject> parent = window->GetParent();
    const Ref<Canvas> sceneCanvas = parent ? parent->GetComponentInParents<Canvas>() : nullptr;
    window->SetParent(canvasTransform(), false);
    Transform& place = window->GetTransform();
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(Vector3::one);
    if (window->HasRect()) window->GetRect().SetSizeDelta({});
    if (sceneCanvas) Destroy(sceneCanvas->GetObject());
    window->SetActive(false);
}

// ---- Opening sub-windows ----

void UIMgr::OpenSubWindow(SubWindowType type) { iOpenSubWindow(type, false); }

void UIMgr::OpenSubWindowAsync(SubWindowType type) { iOpenSubWindow(type, true); }

void UIMgr::iOpenSubWindow(SubWindowType type, bool _is_async) {
    if (SubWindowScene::Traits(type).notOverStory && !StoryMgr::Instance()->MayOpenWindow()) return;
    const Ref<SubWindow> window = GetSubWindowUI(type);
    if (!window) return LoadSubWindowScene(type, _is_async);
    const WindowType parent = window->parentType();
    if (parent != WindowType::none && !IsActiveWindow(parent)) {
        iOpenWindow(parent, false);
        if (!GetWindowUI(parent)) {
            StartRoutine(OnProcess_Delay(parent, type));
            return;
        }
    }
    OpenSubWindow(window);
}

void UIMgr::OpenSubWindow(const Ref<SubWindow>& window) {
    const SubWindowType type = window->winType();
    _subWindows.List(window);
    if (IsActiveSubWindow(type)) return;
    window->OpenWindow();
    if (window && window->isVisible()) eventOpenSubWindow.Raise(type);  // it may have had nothing to show
}

Routine UIMgr::OnProcess_OpenWindow(WindowType type) {
    while (!IsActiveWindow(type)) co_await NextFrame();
}

Routine UIMgr::OnProcess_Delay(WindowType parent, SubWindowType type) {
    co_await OnProcess_OpenWindow(parent);
    if (const Ref<SubWindow> window = GetSubWindowUI(type)) OpenSubWindow(window);
}

void UIMgr::LoadSubWindowScene(SubWindowType type, bool _is_async) {
    if (GetSubWindowUI(type)) return;
    const std::string sceneName = SubWindowScene::GetSceneName(type);
    if (sceneName.empty()) return LogNoScene("subWindow", EnumText(type));
    if (IsLoadingSubWindowType(type)) return;
    const AssetBundleSceneType bundle = SubWindowScene::GetSubWindowBundleSceneType(type);
    if (!_is_async) {
        AssetBundleMgr::Instance()->LoadLevel(bundle, "", sceneName, true);
        _subWindows.arriving.push_back({type, nullptr});
    } else if (const Shared<SceneLoad> load =
                   AssetBundleMgr::Instance()->LoadLevelAsync(bundle, "", sceneName, true)) {
        _subWindows.arriving.push_back({type, load});
    }
}

void UIMgr::AddSubWindow(const Ref<SubWindow>& window) {
    if (!window || GetSubWindowUI(window->winType())) return;
    _subWindows.loaded.push_back({window, window->GetObject()->GetScene()->GetName()});
    AttachWindow(window->GetObject());
    iOpenSubWindow(window->winType(), false);
}

// ---- Shortcuts ----

static std::vector<Shared<ReservedUI>> ShortcutsTo(WindowType window, SubWindowType subWindow) {
    const auto to = [](WindowType main, SubWindowType sub) {
        return MakeShared<ReservedUI>(GDE_ContentsType::None, main, sub, GDE_MissionType::None, 0);
    };
    return {to(window, SubWindowType::none), to(WindowType::none, subWindow)};
}

void UIMgr::OpenHere(WindowType type) {
    if (!IsWindowOnItsWay()) OpenWindow(type);
}

void UIMgr::OpenHere(SubWindowType type) {
    if (!IsWindowOnItsWay()) OpenSubWindow(type);
}

void UIMgr::OpenHereOrInLobby(WindowType window, SubWindowType subWindow) {
    if (IsWindowOnItsWay()) return;
    if (!NonoLobbyState(window)) return OpenInLobby(window, subWindow);
    for (const Shared<ReservedUI>& shortcut : ShortcutsTo(window, subWindow)) shortcut->RunReservedUI();
}

void UIMgr::OpenInLobby(WindowType window, SubWindowType subWindow) {
    OpenInLobby(ShortcutsTo(window, subWindow));
}

void UIMgr::OpenInLobby(const std::vector<Shared<ReservedUI>>& shortcuts) {
    _reservedUIOnLobbyStart = shortcuts;
    if (LobbyMgr::Instance()->IsInLobbyState()) return PopReservedUIOnLobbyStart();
    ClearAllReserveList();
    SelectedBattle().Leave();
}

void UIMgr::OpenAfterLessons(const Shared<ReservedUI>& shortcut) {
    SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
    _shortcutAfterLessons = shortcut;
}

bool UIMgr::RunShortcutAfterLessons() {
    const Shared<ReservedUI> shortcut = std::exchange(_shortcutAfterLessons, nullptr);
    if (shortcut) shortcut->RunReservedUI();
    return static_cast<bool>(shortcut);
}

// ---- Closing main windows ----

void UIMgr::CloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_clear) {
    if (window && window->winType() == WindowType::dictionary)
        TryWindowJob({WindowType::dictionary, SubWindowType::none, Enum_WindowJob::CLOSEMAINWINDOW});
    else
        iCloseRemoveMainWindow(window, _is_all_clear);
}

void UIMgr::iCloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_close) {
    if (!window) return;
    const WindowType type = window->winType();
    window->CloseWindowUI();
    if (_windows.Delist(window)) UnloadMainWindowScene(type);
    eventCloseWindow.Raise(type);

    const std::vector<Ref<SubWindow>> subWindows = _subWindows.listed;
    const auto child = std::find_if(subWindows.begin(), subWindows.end(), [type](const Ref<SubWindow>& each) {
        return each && each->parentType() == type;
    });
    if (child != subWindows.end()) CloseRemoveSubWindow(*child);
    if (!_is_all_close) SendEventClosedLastWindow();
}

void UIMgr::UnloadMainWindowScene(WindowType type) {
    const Ref<MainWindow> window = GetWindowUI(type);
    if (!window || IsFirstLoadWindowType(type)) return;
    _windows.Forget(window);
    BundleMgr::UnloadScene(MainWindowScene::GetSceneName(type));
    Destroy(window->GetObject());
    BundleMgr::UnloadUnusedAssetBundles();
}

// The window beneath comes back, or else the lobby or the battle.
void UIMgr::SendEventClosedLastWindow() {
    std::erase(_windows.listed, nullptr);
    if (!_windows.listed.empty()) {
        const Ref<MainWindow> last = _windows.listed.back();
        if (!last->isVisible()) iOpenWindow(last->winType(), !*HeroInfoWindow::IsActiveEquipWindow);
        return;
    }
    if (LobbyMgr::Instance()->IsLoadedLobby()) LobbyMgr::Instance()->SetLobbyView(LobbyViewType::Default, 0);
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const bool isOnMap =
        battle->selectedBattleHandle() && (battle->isChapterMap() || battle->isDailyBattleMap());
    if (!isOnMap) SetActiveDefaultUI(true);
    eventClosedLastWindow.Raise();
}

void UIMgr::CloseWindow(WindowType type) {
    if (IsOpenWindowList(type)) CloseRemoveMainWindow(GetWindowUI(type), false);
}

void UIMgr::CloseOpenWindow(const Ref<MainWindow>& _reserve_win, bool _is_unload, bool _is_all_clear) {
    _windows.ForEachListed(_reserve_win, [&](const Ref<MainWindow>& window) {
        if (_is_unload)
            CloseRemoveMainWindow(window, _is_all_clear);
        else
            window->CloseWindowUI();
    });
}

void UIMgr::ClearMainWindow() {
    if (IsOpenWindowList()) CloseOpenWindow(nullptr, true, true);
    _windows.listed.clear();
}

// ---- Closing sub-windows ----

void UIMgr::CloseRemoveSubWindow(const Ref<SubWindow>& window) {
    if (!window) return;
    const SubWindowType type = window->winType();
    window->CloseWindowUI();
    if (_subWindows.Delist(window)) UnloadSubWindowScene(type);
    // The lobby and a battle's result hear of it by themselves, unless another window hides them.
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    const bool isHidden =
        lobby ? !lobby->GetObject()->IsActiveSelf()
              : IsOpenWindowList(WindowType::winReward) && !IsActiveWindow(WindowType::winReward);
    if (isHidden) AutoPopupMgr::Instance()->RemoveAutoPopup(type, true);
    eventClosedSubWindow.Raise(type);
}

void UIMgr::UnloadSubWindowScene(SubWindowType type) {
    const Ref<SubWindow> window = GetSubWindowUI(type);
    if (!window || IsUnloadSubWindowType(type)) return;
    _subWindows.Forget(window);
    BundleMgr::UnloadScene(SubWindowScene::GetSceneName(type));
    Destroy(window->GetObject());
    BundleMgr::UnloadUnusedAssetBundles();
}

void UIMgr::CloseRemoveSubWindow(SubWindowType type) { CloseRemoveSubWindow(GetSubWindowUI(type)); }

void UIMgr::CloseRemoveAllSubWindow() {
    _subWindows.ForEachListed(nullptr, [this](const Ref<SubWindow>& window) {
        window->CloseWindowUI();
        _subWindows.Delist(window);
        UnloadSubWindowScene(window->winType());
    });
}

void UIMgr::CloseOpenSubWindow(const Ref<SubWindow>& _reserve_win, bool _is_unload) {
    _subWindows.ForEachListed(_reserve_win, [&](const Ref<SubWindow>& window) {
        if (_is_unload) return CloseRemoveSubWindow(window);
        if (!window->isVisible()) return;
        window->CloseWindowUI();
        eventClosedSubWindow.Raise(window->winType());
    });
}

void UIMgr::MakeWayForStory() {
    _subWindows.ForEachListed(nullptr, [this](const Ref<SubWindow>& window) {
        if (SubWindowScene::Traits(window->winType()).notOverStory) CloseRemoveSubWindow(window);
    });
}

void UIMgr::ClearSubWindow() {
    if (IsOpenSubWindowList()) CloseOpenSubWindow(nullptr, true);
    _subWindows.listed.clear();
}

// ---- Closing everything ----

void UIMgr::CloseAllUI(bool _is_only_default_ui) {
    ClearMainWindow();
    ClearSubWindow();
    SetActiveDefaultUI(_is_only_default_ui);
}

void UIMgr::CloseAllLobbyWindow() {
    ClearAllReserveList();
    ClearSubWindow();
    ClearMainWindow();
    SendEventClosedLastWindow();
}

// ---- Questions ----

Ref<MainWindow> UIMgr::GetWindowUI(WindowType type) const { return _windows.Find(type); }
Ref<SubWindow> UIMgr::GetSubWindowUI(SubWindowType type) const { return _subWindows.Find(type); }

bool UIMgr::IsOpenWindowList(WindowType type) const { return _windows.IsListed(type); }
bool UIMgr::IsOpenSubWindowList(SubWindowType type) const { return _subWindows.IsListed(type); }
bool UIMgr::IsOpenWindowList() const { return !_windows.listed.empty(); }
bool UIMgr::IsOpenSubWindowList() const { return !_subWindows.listed.empty(); }

bool UIMgr::IsActiveWindow(WindowType type) const { return _windows.IsActive(type); }
bool UIMgr::IsActiveSubWindow(SubWindowType type) const { return _subWindows.IsActive(type); }
bool UIMgr::IsActiveWindow() const { return _windows.IsAnyActive(); }
bool UIMgr::IsActiveSubWindow() const { return _subWindows.IsAnyActive(); }

bool UIMgr::IsTopActiveSubWindow(SubWindowType subwintype) const {
    if (!_subWindows.arriving.empty()) return false;
    const std::vector<Ref<SubWindow>>& all = _subWindows.listed;
    const auto top = std::find_if(all.rbegin(), all.rend(),
                                  [](const Ref<SubWindow>& window) { return window && window->isVisible(); });
    return top != all.rend() && (*top)->winType() == subwintype;
}

bool UIMgr::CanOpenWindow(WindowType type) { return GetWindowUI(type) || CanLoad<MainWindowScene>(type); }

bool UIMgr::CanOpenSubWindow(SubWindowType type) {
    return GetSubWindowUI(type) || CanLoad<SubWindowScene>(type);
}

bool UIMgr::IsSubWindowAsAutoPopup() const {
    return std::any_of(_subWindows.listed.begin(), _subWindows.listed.end(),
                       [](const Ref<SubWindow>& window) {
                           return window && AutoPopupMgr::Instance()->ExistAutoPopupData(window->winType());
                       });
}

bool UIMgr::IsFirstOpenWindow() const { return _windows.listed.size() == 1; }
int32_t UIMgr::GetCountOpenSubWindow() const { return static_cast<int32_t>(_subWindows.listed.size()); }

bool UIMgr::IsLoadingWindowType(WindowType type) const { return _windows.IsArriving(type); }
bool UIMgr::IsLoadingSubWindowType(SubWindowType type) const { return _subWindows.IsArriving(type); }
bool UIMgr::IsDueSubWindow(SubWindowType type) const {
    return IsOpenSubWindowList(type) || IsLoadingSubWindowType(type);
}

bool UIMgr::IsWindowOnItsWay() const {
    const auto opens = [this](const auto& arrival) { return !IsPreloadingUI(arrival.type); };
    return !_WindowJobQueue.empty() || !_subWindows.arriving.empty() ||
           std::ranges::any_of(_windows.arriving, opens);
}

bool UIMgr::IsPreloadingUI(WindowType wintype) const { return Contains(_preloadingList, wintype); }

bool UIMgr::IsOpeningWindow() const { return IsWindowOnItsWay() || IsThereReservedUIOnLobbyStart(); }

bool UIMgr::IsFirstLoadWindowType(WindowType type) const { return MainWindowScene::Traits(type).kept; }
bool UIMgr::IsUnloadSubWindowType(SubWindowType type) const { return SubWindowScene::Traits(type).kept; }
bool UIMgr::NonoLobbyState(WindowType type) { return MainWindowScene::Traits(type).anywhere; }

WindowType UIMgr::GetPrepareWindowType(GDE_MapType maptype) {
    switch (maptype) {
        case GDE_MapType::Adventure:
        case GDE_MapType::AdventureHard:
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::Tower:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
        case GDE_MapType::Daily:
        case GDE_MapType::KingsTreasure: return WindowType::combatPrepare;
        default: return WindowType::none;
    }
}

// ---- Scenes under way ----

void UIMgr::RemoveLoadingWindowType(WindowType type) { _windows.RemoveArrival(type); }
void UIMgr::RemoveLoadingSubWindowType(SubWindowType type) { _subWindows.RemoveArrival(type); }

void UIMgr::RegisterPreloadingList(WindowType type) {
    if (!IsPreloadingUI(type)) _preloadingList.push_back(type);
}
void UIMgr::UnRegisterPreloadingList(WindowType type) { std::erase(_preloadingList, type); }

void UIMgr::ForgetOverdueWindows() {
    for (const WindowType type : TakeOverdue(_windows)) {
        UnRegisterPreloadingList(type);
        BundleMgr::UnloadScene(MainWindowScene::GetSceneName(type));
    }
    for (const SubWindowType type : TakeOverdue(_subWindows)) {
        BundleMgr::UnloadScene(SubWindowScene::GetSceneName(type));
        AutoPopupMgr::Instance()->OnSubWindowMissing(type);
    }
}

// ---- Scene changes ----

void UIMgr::OnChangeSceneBegin() {
    SetActiveUIView();
    ChangedScene();
}

void UIMgr::OnChangeSceneEnd() {
    EndOrphans(_windows);
    EndOrphans(_subWindows);
    AddComponent_Load(true);
}

void UIMgr::ChangedScene() {
    CloseOpenWindow(nullptr, false, false);
    CloseOpenSubWindow(nullptr, false);
    if (LobbyMgr::Instance()->IsLoadedLobby()) {
        // Those beneath the top one come back with the lobby.
        std::erase(_windows.listed, nullptr);
        _reserveWindowList.clear();
        for (const Ref<MainWindow>& window : _windows.listed)
            if (window != _windows.listed.back() && !window->isExceptReserve)
                _reserveWindowList.push_back(window->winType());
    }
    _loadingTutorialWindow = false;
    ClearWindowDictionary();
    ClearDefaultUI();
}

void UIMgr::ClearWindowDictionary() {
    std::vector<Ref<SceneObject>> objects;
    AddObjects(_windows, objects);
    AddObjects(_subWindows, objects);
    _windows.Clear();
    _subWindows.Clear();
    MoveToOldScene(objects);
}

void UIMgr::ClearDefaultUI() { MoveToOldScene(std::exchange(_defaultUIList, {})); }

void UIMgr::ClearListAllWindow() {
    _windows.Clear();
    _subWindows.Clear();
    _reserveWindowList.clear();
    _defaultUIList.clear();
}

bool UIMgr::IsReserveList() const { return !_reserveWindowList.empty(); }
bool UIMgr::IsReserveList(WindowType type) const { return Contains(_reserveWindowList, type); }

void UIMgr::AddReservedWindowStack(WindowType wintype) {
    if (!IsReserveList(wintype)) _reserveWindowList.push_back(wintype);
}

void UIMgr::RemoveReserveWindowType(WindowType type) {
    const auto found = std::find(_reserveWindowList.begin(), _reserveWindowList.end(), type);
    if (found != _reserveWindowList.end()) _reserveWindowList.erase(found);
}

void UIMgr::ClearAllReserveList() { _reserveWindowList.clear(); }

void UIMgr::LoadReserveWindow() {
    std::erase(_reserveWindowList, lobbyOpenWindowType);  // it opens on top instead
    for (const WindowType type : std::vector<WindowType>(_reserveWindowList)) LoadMainWindowScene(type, true);

    if (lobbyOpenSubWindowType != SubWindowType::none) {
        LoadSubWindowScene(lobbyOpenSubWindowType, false);
        lobbyOpenSubWindowType = SubWindowType::none;
    } else if (lobbyOpenWindowType != WindowType::none && !IsLoadingWindowType(lobbyOpenWindowType)) {
        LoadMainWindowScene(lobbyOpenWindowType, false);
    }
}

// Its scene may come earlier or later than those of its neighbours on the stack.
void UIMgr::AddOpenWindowOrderbyReserveList(const Ref<MainWindow>& window) {
    const auto own = std::find(_reserveWindowList.begin(), _reserveWindowList.end(), window->winType());
    const auto place = own == _reserveWindowList.end()
                           ? static_cast<ptrdiff_t>(_windows.listed.size())
                           : std::count_if(_reserveWindowList.begin(), own,
                                           [this](WindowType type) { return IsOpenWindowList(type); });
    std::vector<Ref<MainWindow>>& listed = _windows.listed;
    if (place < static_cast<ptrdiff_t>(listed.size())) {
        std::erase(listed, window);
        listed.insert(listed.begin() + std::min(place, static_cast<ptrdiff_t>(listed.size())), window);
    } else {
        listed.push_back(window);
    }
}

void UIMgr::ReserveUIOnLobbyStart(const Shared<ReservedUI>& ui) { _reservedUIOnLobbyStart.push_back(ui); }

void UIMgr::PopReservedUIOnLobbyStart() {
    for (const Shared<ReservedUI>& action : std::exchange(_reservedUIOnLobbyStart, {}))
        action->RunReservedUI();
}

void UIMgr::ClearReservedUIOnLobbyStart() { _reservedUIOnLobbyStart.clear(); }
bool UIMgr::IsThereReservedUIOnLobbyStart() const { return !_reservedUIOnLobbyStart.empty(); }
