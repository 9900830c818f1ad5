#pragma once

#include <string>
#include <vector>

#include "core/LoadPageType.h"
#include "core/SingletonComponent.h"
#include "data/DesignEnums.h"
#include "engine/Callback.h"
#include "engine/StaticEvent.h"
#include "engine/Routine.h"
#include "engine/math/Vector3.h"
#include "ui/SubWindowType.h"
#include "ui/WindowType.h"

namespace engine {
class Camera;
class Canvas;
class CanvasGroup;
}  // namespace engine

class LoadIntroImage;
class MainWindow;
class ReservedUI;
class SubWindow;
class TopMenuBar;
class TutorialWindow;
class UIEffectLifeTime;

// The window manager: opens and closes main windows and sub-windows by their type, keeps the stack of open
// ones, also over scene changes, and owns the interface canvas with all that lies on it for everybody.
class UIMgr : public SingletonComponent<UIMgr> {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(Enum_WindowJob, int32_t, OPENMAINWINDOW = 0, CLOSEMAINWINDOW, OPENSUBWINDOW,
                          CLOSESUBWINDOW)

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

    // ---- Closing ----

    void CloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_clear);
    void iCloseRemoveMainWindow(const Ref<MainWindow>& window, bool _is_all_close);
    void CloseWindow(WindowType type);
    void CloseRemoveSubWindow(const Ref<SubWindow>& window);
    void CloseRemoveSubWindow(SubWindowType type);
    void CloseRemoveAllSubWindow();
    void CloseOpenWindow(const Ref<MainWindow>& _reserve_win, bool _is_unload, bool _is_all_clear);
    void CloseOpenSubWindow(const Ref<SubWindow>& _reserve_win, bool _is_unload);
    void ClearMainWindow();
    void ClearSubWindow();
    void CloseAllUI(bool _is_only_default_ui);
    void CloseAllLobbyWindow();

    // ---- Questions. Listed: on the stack. Active: listed and visible. ----

    Ref<MainWindow> GetWindowUI(WindowType type);  // loaded, or empty
    Ref<SubWindow> GetSubWindowUI(SubWindowType type);
    bool IsOpenWindowList(WindowType type);
    bool IsOpenSubWindowList(SubWindowType type);
    bool IsOpenWindowList();
    bool IsOpenSubWindowList();
    bool IsActiveWindow(WindowType type);
    bool IsActiveSubWindow(SubWindowType type);
    bool IsActiveWindow();
    bool IsActiveSubWindow();
    bool IsTopActiveSubWindow(SubWindowType subwintype);
    bool IsSubWindowAsAutoPopup();
    bool IsFirstOpenWindow();
    int32_t GetCountOpenSubWindow();
    bool IsLoadingWindowType(WindowType type);
    bool IsLoadingSubWindowType(SubWindowType type);
    bool IsPreloadingUI(WindowType wintype);
    bool IsFirstLoadWindowType(WindowType type);     // stays loaded when closed
    bool IsUnloadSubWindowType(SubWindowType type);  // stays loaded when closed
    bool NonoLobbyState(WindowType type);            // may open outside the lobby
    static WindowType GetPrepareWindowType(GDE_MapType maptype);

    // ---- What is opened again after a scene change ----

    bool IsReserveList();
    void AddReservedWindowStack(WindowType wintype);
    void ClearAllReserveList();
    void LoadReserveWindow();
    WindowType lobbyOpenWindowType = WindowType::none;
    SubWindowType lobbyOpenSubWindowType = SubWindowType::none;
    void ReserveUIOnLobbyStart(const Shared<ReservedUI>& ui);
    void PopReservedUIOnLobbyStart();
    void ClearReservedUIOnLobbyStart();
    bool IsThereReservedUIOnLobbyStart();
    void ChangedScene();

    // ---- The canvas and its layers ----

    Ref<Canvas> uiCanvas();
    Ref<CanvasGroup> uiCanvasGroup();
    Ref<SceneObject> canvasTransform();
    Ref<SceneObject> hpBarTransform();
    Ref<SceneObject> actorInfluence();
    Ref<Camera> uiCamera;
    void SetActiveUIView();
    void SetCanvasGroup(bool _isOn);  // touches reach the interface
    void HideUI(bool isOn);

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
    void OpenTutorialWindow();
    void CloseTutorialWindow();
    void AddTutorialWindow(const Ref<TutorialWindow>& _tutorialUi);
    Ref<TutorialWindow> tutorialWindow();
    void ActivePostProcessing(bool isOn);
    void SetDefaultUIVignette();
    std::string& GetStringBuilder() { return _strBuilder; }  // shared: emptied, filled and read at once
    void SetLatestActorInHeroWindow(int32_t actorid);
    int32_t GetLatestActorInHeroWindow();
    void ClearLatestActorInHeroWindow();

    static void Log(const std::string& msg);
    static void LogWarning(const std::string& msg);
    static void LogError(const std::string& msg);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    std::string _strBuilder;
};
