#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core/loading/LoadPageType.h"
#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Callback.h"
#include "engine/world/StaticEvent.h"
#include "engine/world/Routine.h"
#include "engine/math/Vector3.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowShelf.h"
#include "ui/windows/WindowType.h"

namespace engine {
class Camera;
class Canvas;
class CanvasGroup;
class PostProcessing;
}  // namespace engine

class CanvasFadeEffect;
class Custom_PostProcessingProfile;
class LoadIntroImage;
class MainWindow;
class ReservedUI;
class ScreenFade;
class SubWindow;
class TimedEffects;
class TopMenuBar;
class TutorialWindow;
class UIEffectLifeTime;
class WaitIndicator;
class WindowUI;

// The window manager: opens and closes main windows and sub-windows by their type, keeps the stack of open
// ones, also over scene changes, and owns the interface canvas with all that lies on it for everybody.
class UIMgr : public SingletonComponent<UIMgr> {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(Enum_WindowJob, int32_t, OPENMAINWINDOW = 0, CLOSEMAINWINDOW, OPENSUBWINDOW,
                          CLOSESUBWINDOW)
    struct WindowJobClass {
        WindowType _WindowType = WindowType::none;
        SubWindowType _SubWindowType = SubWindowType::none;
        Enum_WindowJob _JobType = Enum_WindowJob::OPENMAINWINDOW;
    };

    inline static StaticEvent<WindowType> eventOpenWindow;   // a hidden one was shown
    inline static StaticEvent<WindowType> eventCloseWindow;  // hidden and off the list
    inline static StaticEvent<SubWindowType> eventOpenSubWindow;
    inline static StaticEvent<SubWindowType> eventClosedSubWindow;
    inline static StaticEvent<> eventClosedLastWindow;  // no main window is listed any more

    // ---- Opening. A window that is not loaded arrives later and then opens itself. ----

    void OpenWindow(WindowType type);
    void iOpenWindow(WindowType type, bool _is_close_sub_win);  // at once, past the queue
    void OpenMainWindowOnly(WindowType type);                   // closes all others first
    void OpenSubWindow(SubWindowType type);
    void OpenSubWindowAsync(SubWindowType type);
    void iOpenSubWindow(SubWindowType type, bool _is_async);
    void LoadMainWindowScene(WindowType type, bool bIsPreloading);
    void AddWindow(const Ref<MainWindow>& window, bool bOpen);  // an arrived window registers
    void AddSubWindow(const Ref<SubWindow>& window);

    // ---- For buttons. Nothing opens while a window is on its way: what two thumbs want would lie over each other. ----

    void OpenHere(WindowType type);
    void OpenHere(SubWindowType type);
    // Here where the window can stand here, else in the lobby.
    void OpenHereOrInLobby(WindowType window, SubWindowType subWindow = SubWindowType::none);

    // ---- Shortcuts, from wherever the player is ----

    // A battle is left for that, and nothing else opens there.
    void OpenInLobby(WindowType window, SubWindowType subWindow = SubWindowType::none);
    void OpenInLobby(const std::vector<Shared<ReservedUI>>& shortcuts);
    // In the bare lobby, whose lessons come first. A window that one of them opens takes its place.
    void OpenAfterLessons(const Shared<ReservedUI>& shortcut);
    bool RunShortcutAfterLessons();  // false when there is none

    // ---- Closing ----

    void CloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_clear);
    void iCloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_close);
    void CloseWindow(WindowType type);
    void CloseRemoveSubWindow(const Ref<SubWindow>& window);
    void CloseRemoveSubWindow(SubWindowType type);
    void CloseRemoveAllSubWindow();
    void CloseOpenWindow(const Ref<MainWindow>& _reserve_win, bool _is_unload, bool _is_all_clear);
    void CloseOpenSubWindow(const Ref<SubWindow>& _reserve_win, bool _is_unload);
    void MakeWayForStory();
    void ClearMainWindow();
    void ClearSubWindow();
    void CloseAllUI(bool _is_only_default_ui);
    void CloseAllLobbyWindow();

    // ---- Questions. Listed: on the stack. Active: listed and visible. ----

    Ref<MainWindow> GetWindowUI(WindowType type) const;  // loaded, or empty
    Ref<SubWindow> GetSubWindowUI(SubWindowType type) const;
    bool IsOpenWindowList(WindowType type) const;
    bool IsOpenSubWindowList(SubWindowType type) const;
    bool IsOpenWindowList() const;
    bool IsOpenSubWindowList() const;
    bool IsActiveWindow(WindowType type) const;
    bool IsActiveSubWindow(SubWindowType type) const;
    bool IsActiveWindow() const;
    bool IsActiveSubWindow() const;
    bool IsTopActiveSubWindow(SubWindowType subwintype) const;
    bool CanOpenWindow(WindowType type);        // it is loaded, or its scene can be had
    bool CanOpenSubWindow(SubWindowType type);  // likewise
    bool IsSubWindowAsAutoPopup() const;
    bool IsFirstOpenWindow() const;
    int32_t GetCountOpenSubWindow() const;
    bool IsLoadingWindowType(WindowType type) const;
    bool IsLoadingSubWindowType(SubWindowType type) const;
    bool IsDueSubWindow(SubWindowType type) const;  // listed or loading
    bool IsWindowOnItsWay() const;                  // one that was asked for has not opened yet
    bool IsOpeningWindow() const;  // any is queued, on its way, or promised for the lobby's start
    bool IsPreloadingUI(WindowType wintype) const;
    bool IsFirstLoadWindowType(WindowType type) const;     // stays loaded when closed
    bool IsUnloadSubWindowType(SubWindowType type) const;  // stays loaded when closed
    bool NonoLobbyState(WindowType type);                  // may open outside the lobby
    static WindowType GetPrepareWindowType(GDE_MapType maptype);

    // ---- Scenes under way, for the window bases ----

    void RemoveLoadingWindowType(WindowType type);
    void RemoveLoadingSubWindowType(SubWindowType type);
    void RegisterPreloadingList(WindowType type);
    void UnRegisterPreloadingList(WindowType type);
    void ClearPreloadingList() { _preloadingList.clear(); }

    // ---- What is opened again after a scene change ----

    bool IsReserveList() const;
    void AddReservedWindowStack(WindowType wintype);
    void ClearAllReserveList();
    void LoadReserveWindow();
    WindowType lobbyOpenWindowType = WindowType::none;
    SubWindowType lobbyOpenSubWindowType = SubWindowType::none;
    void ReserveUIOnLobbyStart(const Shared<ReservedUI>& ui);
    void PopReservedUIOnLobbyStart();
    void ClearReservedUIOnLobbyStart();
    bool IsThereReservedUIOnLobbyStart() const;
    void ChangedScene();  // every window goes with the old scene

    // ---- The canvas and its layers ----

    Ref<Canvas> uiCanvas() { return _uiCanvas; }
    Ref<CanvasGroup> uiCanvasGroup();
    Ref<SceneObject> canvasTransform();
    Ref<SceneObject> hpBarTransform() { return _hpBarTransform; }  // the layer of the units' bars
    Ref<SceneObject> actorInfluence() { return _actorInfluence; }  // the layer of floating combat texts
    Ref<Camera> uiCamera;
    void SetActiveUIView();
    void SetCanvasGroup(bool _isOn);  // touches reach the interface
    void HideUI(bool isOn);
    bool isHide() const { return _isHide; }

    // ---- Waiting for the network ----

    void OpenLoadingUI(bool _open, float delayshowtime);
    void OpenLoadingUI(float _fWaitTime);
    void OnWaitingNetRecv();
    void ShowNetLoadingUINow();

    // ---- Services ----

    Ref<LoadIntroImage> RootIntroImage(LoadIntroType introType);
    Ref<LoadIntroImage> IntroImage(const Ref<SceneObject>& parent, LoadIntroType introType);
    void RemoveRootIntroImage();
    // False when a fade runs already.
    bool FadeInOut(float fadeInTime, float duration, float fadeOutTime, const Callback<void()>& on_fade_in);
    void ForceOutCurFade();
    // On another fade, as soon as that is free.
    Routine RunFadeEffect(Ref<CanvasFadeEffect> effect, float fadeInTime, float duration, float fadeOutTime,
                          Callback<void()> on_fade_in);
    Ref<SceneObject> CreateUIEffect(const std::string& name);
    Shared<UIEffectLifeTime> CreateUIEffect(const std::string& name, const Ref<SceneObject>& target,
                                            const Vector3& pos, float lifetime, float zorder);
    Shared<UIEffectLifeTime> RegistEffectTimer(const Ref<SceneObject>& effect, float lifetime);
    void DeleteUIEffectLifeTime(const Shared<UIEffectLifeTime>& effecttime);
    void DeleteUIEffect(const Ref<SceneObject>& obj);
    void InitDefaultUI(const Ref<SceneObject>& _parent, const Ref<SceneObject>& _transform);
    void SetActiveDefaultUI(bool _active);
    void SetActiveDefaultUI();  // by what is open
    void LoadTopMenu();
    Ref<TopMenuBar> topMenu;
    Ref<RectTransform> menuRect;
    void OpenTutorialWindow();
    void CloseTutorialWindow();
    void AddTutorialWindow(const Ref<WindowUI>& _tutorialUi);
    template <class Window = TutorialWindow> Ref<Window> tutorialWindow() {
        return RefCast<Window>(_tutorialWindow);
    }
    Ref<PostProcessing> uiPostprocessing();  // of the interface camera, and its settings
    Ref<Custom_PostProcessingProfile> uiCustomPostprocessing();
    void ActivePostProcessing(bool isOn);
    void SetDefaultUIVignette();
    std::string& GetStringBuilder();  // shared, empty: filled and read at once
    void SetLatestActorInHeroWindow(int32_t actorid) { _latestActorInHeroWindow = actorid; }
    int32_t GetLatestActorInHeroWindow() const { return _latestActorInHeroWindow; }
    void ClearLatestActorInHeroWindow();

    static void Log(const std::string& msg);
    static void LogWarning(const std::string& msg);
    static void LogError(const std::string& msg);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    // ---- Windows ----

    void TryWindowJob(const WindowJobClass& job);
    Routine IWindowJob();
    void Run(const WindowJobClass& job);
    void ForgetPreparedBattle();
    void LoadSubWindowScene(SubWindowType type, bool _is_async);
    void OpenSubWindow(const Ref<SubWindow>& window);
    Routine OnProcess_OpenWindow(WindowType type);
    Routine OnProcess_Delay(WindowType parent, SubWindowType type);
    void AttachWindow(const Ref<SceneObject>& window);
    void UnloadMainWindowScene(WindowType type);
    void UnloadSubWindowScene(SubWindowType type);
    void SendEventClosedLastWindow();
    void ForgetOverdueWindows();

    // ---- Scene changes ----

    void OnChangeSceneBegin();
    void OnChangeSceneEnd();
    bool IsReserveList(WindowType type) const;
    void RemoveReserveWindowType(WindowType type);
    void AddOpenWindowOrderbyReserveList(const Ref<MainWindow>& window);
    void ClearWindowDictionary();
    void ClearDefaultUI();
    void ClearListAllWindow();

    // ---- Services ----

    void AddComponentCanvas();
    void AddComponent_Load(bool resetCanvasScaler);

    WindowShelf<MainWindow, WindowType> _windows;
    WindowShelf<SubWindow, SubWindowType> _subWindows;
    std::vector<WindowType> _preloadingList;  // arrive hidden
    std::deque<WindowJobClass> _WindowJobQueue;
    std::vector<WindowType> _reserveWindowList;  // from the bottom of the stack
    std::vector<Shared<ReservedUI>> _reservedUIOnLobbyStart;
    Shared<ReservedUI> _shortcutAfterLessons;

    Ref<Canvas> _uiCanvas;
    Vector2 _screenSize;  // that the drag threshold was chosen for
    Ref<SceneObject> _hpBarTransform;
    Ref<SceneObject> _actorInfluence;
    Ref<WaitIndicator> _wait;
    Ref<LoadIntroImage> _introImage;
    Ref<ScreenFade> _fade;
    Ref<TimedEffects> _effects;
    std::vector<Ref<SceneObject>> _defaultUIList;
    Ref<WindowUI> _tutorialWindow;
    bool _loadingTutorialWindow = false;
    bool _isHide = false;
    int32_t _latestActorInHeroWindow = 0;
    std::string _strBuilder;
};
