#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class RawImage;
class Text;
}  // namespace engine

class LocalizeString;
class UIAssetIcon;
struct PlatformLoginCallBack;

// The options' tab that says who is playing, and lets him log out.
class OptionUI_Account : public Component {
    DESCRIBED_COMPONENT
public:
    void InitGameVersion();
    void InitAccount();
    void InitPlatform();
    void OnClick_Logout();
    void OnClick_FanPage();
    void OnClick_GameClause();
    void OnClick_FBConnect();

protected:
    void OnCreate() override { InitGameVersion(); }
    void OnEnable() override;

private:
    void OnChangedFacebookLogin(bool isLogin);
    void OnMsgBoxEvent_Logout(bool _is_ok);
    void OnLoginCallback(Shared<PlatformLoginCallBack>) {}

    Ref<UIAssetIcon> accountPicture;
    Ref<RawImage> _fbAccountPicture;
    Ref<LocalizeString> nickNameText;
    Ref<Text> txtUserNo;
    Ref<Button> btnLogout;
    Ref<Text> gameVersionText;
    Ref<SceneObject> _onFBConnected;
    Ref<SceneObject> _FBConnectBtn;  // never shown
};
