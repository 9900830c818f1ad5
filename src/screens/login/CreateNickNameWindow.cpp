#include "screens/login/CreateNickNameWindow.h"

#include "core/loading/LoadScene.h"
#include "engine/platform/Input.h"
#include "engine/text/Utf.h"
#include "engine/ui/InputField.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/LobbyUI.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/RegularExpression.h"
#include "store/shop/ShopMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"

DESCRIBE_COMPONENT(CreateNickNameWindow, MainWindow, FIELDS(inputNickName), OPERATIONS(OnClickCreate))

namespace {

constexpr size_t shortestName = 2;
constexpr size_t longestName = 16;

void ShowProblem(const std::string& key, const LocalizeMgr::Args& arguments = {}) {
    MessageBoxMgr::Instance()->ShowPopup_SystemMsg(Localized(key, arguments), 3);
}

}  // namespace

Routine CreateNickNameWindow::OnProcess_Open() {
    ListenWhileOpen(AccountMgr::eventChangedNickName, Bind<&CreateNickNameWindow::OnChangedNickName>(this));
    ListenWhileOpen(inputNickName->ended, Bind<&CreateNickNameWindow::OnEndEditing>(this));
    inputNickName->BeginEditing();
    co_await NextFrame();
}

Routine CreateNickNameWindow::OnProcess_Close() {
    if (const Ref<LobbyUI> lobby = LobbyMgr::Instance()->curLobbyUI) lobby->SetBlindImage(true, true);
    co_await NextFrame();
}

void CreateNickNameWindow::OnEndEditing(std::string) {
    if (Input::WentDown(Key::Return)) OnClickCreate();
}

// The field stays active, for the name that is refused.
void CreateNickNameWindow::OnClickCreate() {
    inputNickName->BeginEditing();
    const std::string name = inputNickName->GetText();
    const size_t length = Utf16Length(name);
    if (length < shortestName || length > longestName)
        ShowProblem("ui_limit_keyboard_count", {std::to_string(shortestName), std::to_string(longestName)});
    else if (!RegularExpression::CheckNickNameSpace(name))
        ShowProblem("ui_text_filter_desc_2");
    else if (LocalizeMgr::Instance()->IsLocalizeExceptStr(name))
        ShowProblem("ui_text_filter_desc_1");
    else
        QWNetworkMgr::Instance()->SendAccountNickName(name);
}

void CreateNickNameWindow::OnChangedNickName(std::string _nick_name) {
    ShopMgr::Instance()->tempNickName = _nick_name;
    if (const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby()) lobby->LoadFirstTutorialStory();
    StartRoutine(DelayClose());
}

// Without a lobby behind the window the player would stay in the empty login scene.
Routine CreateNickNameWindow::DelayClose() {
    co_await WaitSeconds(1);
    const bool hasLobby = LobbyMgr::Instance()->IsLoadedLobby();
    MainWindow::CloseWindow();
    if (!hasLobby) LoadScene::GotoLobby();
}
