#include "meta/options/OptionUI_Account.h"

#include "core/BuildInfo.h"
#include "core/Settings.h"
#include "core/storage/Account.h"
#include "core/storage/Manager.h"
#include "core/storage/Push.h"
#include "engine/platform/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(OptionUI_Account, Component,
                   FIELDS(accountPicture, _fbAccountPicture, nickNameText, txtUserNo, btnLogout,
                          gameVersionText, _onFBConnected, _FBConnectBtn),
                   OPERATIONS(OnClick_Logout, OnClick_FanPage, OnClick_GameClause, OnClick_FBConnect))

static bool IsSignedIn() {
    const LoginType type = PlatformSDKMgr::Instance()->platform_loginType;
    return type == LoginType::DevTest || type == LoginType::Facebook || type == LoginType::Guest ||
           type == LoginType::GOOGLEPLAY;
}

void OptionUI_Account::OnEnable() {
    Listen(PlatformSDKMgr::eventChangedFacebookLogin, Bind<&OptionUI_Account::OnChangedFacebookLogin>(this));
    Listen(AccountMgr::eventChangedNickName, Bind(this, [this](std::string) { InitAccount(); }));
    InitAccount();
    InitPlatform();
}

void OptionUI_Account::OnChangedFacebookLogin(bool) {
    InitAccount();
    InitPlatform();
}

void OptionUI_Account::InitGameVersion() {
    Helper_UI::Write(gameVersionText, Localized("ui_option_version", {AppInfo::RunTime::curGameVersion()}));
}

void OptionUI_Account::InitAccount() {
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    const Ref<Texture> picture = platform->GetFBUserPic(platform->GetFBAccountID());
    if (_fbAccountPicture) _fbAccountPicture->SetTexture(picture);
    Helper_UI::SetActive(_fbAccountPicture, static_cast<bool>(picture));
    Helper_UI::SetActive(accountPicture, !picture);

    nickNameText->SetCustomText(AccountMgr::Instance()->nickName());
    nickNameText->RefreshLocale();
    const Ref<Text> name = LocalizeString::TextOf(nickNameText);
    name->GetRect().SetSizeDelta({name->GetPreferredWidth(), name->GetPreferredHeight() + 20});
    Helper_UI::Write(txtUserNo, Localized("ui_option_user_no", {AccountMgr::Instance()->UserNo()}));
}

void OptionUI_Account::InitPlatform() {
    Helper_UI::SetActive(btnLogout, PlatformSDKMgr::Instance()->IsAblePlatformLogout());
    Helper_UI::SetActive(_onFBConnected, PlatformSDKMgr::Instance()->isFacebookLogin());
    Helper_UI::SetActive(_FBConnectBtn, false);
}

void OptionUI_Account::OnClick_Logout() {
    if (!IsSignedIn()) return;
    MessageBoxMgr::Instance()->ShowMessage_Desc(Bind<&OptionUI_Account::OnMsgBoxEvent_Logout>(this),
                                                Localized("ui_common_notice"), Localized("ui_logout_desc_1"),
                                                Localized("ui_logout_desc_2"), MessageButtonType::YES_NO);
}

void OptionUI_Account::OnMsgBoxEvent_Logout(bool _is_ok) {
    if (!_is_ok) return;
    UIMgr::Instance()->FadeInOut(0, 2, 0, {});
    DataStorage::Push::AllUnLoadPushAlarm();
    DataStorage::Manager::Logout();
    if (IsSignedIn()) PlatformSDKMgr::Instance()->Call_Logout();
}

void OptionUI_Account::OnClick_FanPage() { Device::OpenPage(Settings::Get("fanPage")); }

void OptionUI_Account::OnClick_GameClause() { Device::OpenPage(Settings::Get("termsPage")); }

void OptionUI_Account::OnClick_FBConnect() {
    DataStorage::Account::SaveLoginType(LoginType::Facebook);
    PlatformSDKMgr::Instance()->Call_NormalLogin(LoginType::None,
                                                 Bind<&OptionUI_Account::OnLoginCallback>(this));
}
