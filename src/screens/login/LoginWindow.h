#pragma once

#include "engine/ui/PointerHandler.h"
#include "store/platform/PlatformTypes.h"
#include "ui/windows/MainWindow.h"

namespace engine {
class Text;
}

class Login_UI;

// The first window of the game: the player signs in with the phone's platform, then starts.
class LoginWindow : public MainWindow, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void ShowLoginUI(bool show);
    void UpdateContinueAlertState();

    void OnClickGuest();
    void OnClickFacebook();
    void OnClickGooglePlay();
    void GoogleLogin();
    void OnLogout();
    void OnLogoutInEditor();
    void OnPointerClick(const PointerEvent& event) override;

    static bool isDev();

protected:
    WindowType GetWindowType() const override { return WindowType::loginWindow; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override {}

private:
    void OnChangedPlatformState();
    void UpdateLoginStateBtns();
    void DoGuestLogin(bool isOk);
    void SetBuildVersion();

    Ref<Text> txtBuildVersion;
    Ref<Text> _txtDebug;
    Ref<Login_UI> _loginUI;
    Ref<SceneObject> _BtnGuest;
    Ref<SceneObject> _BtnFacebook;
    Ref<SceneObject> _BtnGoogle;
    Ref<SceneObject> _LoginGroup;
    Ref<SceneObject> _BtnAccount;
};
