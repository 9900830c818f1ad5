#include "store/shop/ShopWindow.h"

#include <algorithm>

#include "core/Settings.h"
#include "engine/platform/Device.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/LobbyUI.h"
#include "lobby/heroes/LobbyActor.h"
#include "lobby/heroes/LobbyActorFSM.h"
#include "net/account/AccountMgr.h"
#include "store/shop/ShopItemGroup.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/ToggleGroupUI.h"

DESCRIBE_COMPONENT(ShopWindow, MainWindow, FIELDS(toggleGroup, shopItemGroup, refundObj, stallPicture),
                   OPERATIONS(OnClickRefund))

namespace {

using Category = GDE_ShopCategoryType;
constexpr std::array tabs{Category::Gem, Category::Gold, Category::Package, Category::Craft, Category::Item};

void ShowLobbyMenus(bool show) {
    if (const Ref<LobbyUI> menus = LobbyMgr::Instance()->curLobbyUI) menus->ShowMenu(show, true);
}

}  // namespace

Routine ShopWindow::OnProcess_Open() {
    ShowLobbyMenus(false);
    TurnToShopkeeper();
    Helper_UI::SetActive(stallPicture, !LobbyMgr::IsInLobby());
    if (shopItemGroup) shopItemGroup->Init();
    UpdateCaregory();
    ListenWhileOpen(ShopMgr::eventChangedCategory, Bind<&ShopWindow::UpdateCaregory>(this));
    ListenWhileOpen(ToggleGroupUI::eventClickToggle, Bind<&ShopWindow::OnClickToggle>(this));
    ListenWhileOpen(AccountMgr::eventChangedDay, Bind<&ShopWindow::OnChangedDay>(this));
    co_await NextFrame();
}

Routine ShopWindow::OnProcess_Close() {
    InitLobbyCamAndActor();
    co_await NextFrame();
}

void ShopWindow::OnEscapeProcess() {
    InitLobbyCamAndActor();
    MainWindow::OnEscapeProcess();
}

void ShopWindow::OnClickCloseButton() {
    ShopMgr::Instance()->ClearProductInfo();
    ShopMgr::Instance()->categoryType = Category::Gem;
}

void ShopWindow::OnClickRefund() { Device::OpenPage(Settings::Get("refundUrl")); }

// ---- Tabs ----

void ShopWindow::UpdateCaregory() {
    const Category category = ShopMgr::Instance()->categoryType;
    if (shopItemGroup) shopItemGroup->UpdateShopItemList(category, false);
    const auto tab = std::ranges::find(tabs, category);
    if (toggleGroup)
        toggleGroup->SetToggleOnIndex(tab == tabs.end() ? 0 : static_cast<int32_t>(tab - tabs.begin()));
}

// The options, which open above this window, have tabs too.
void ShopWindow::OnClickToggle(int32_t, int32_t index, Ref<ToggleGroupUI> group) {
    if (group != toggleGroup || !shopItemGroup) return;
    const Category category = tabs[std::min(static_cast<size_t>(index), tabs.size() - 1)];
    ShopMgr::Instance()->categoryType = category;
    shopItemGroup->UpdateShopItemList(category, false);
}

void ShopWindow::OnChangedDay(DayOfWeek) {
    if (shopItemGroup) shopItemGroup->UpdateShopItemList(ShopMgr::Instance()->categoryType, true);
}

// ---- The lobby behind it ----

void ShopWindow::TurnToShopkeeper() {
    if (!LobbyMgr::IsInLobby()) return;
    LobbyMgr::Instance()->SetLobbyView(LobbyViewType::Default, 0);
    if (const Ref<LobbyActor> keeper = LobbyMgr::Instance()->curLobby()->lobbyShopActor())
        keeper->ChangeState(LobbyActorFSM_Click::Instance());
}

// A hero who was selected meanwhile keeps the camera.
void ShopWindow::InitLobbyCamAndActor() {
    if (!LobbyMgr::IsInLobby()) return;
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    if (lobby->curSelectActor && lobby->curSelectActor != lobby->lobbyShopActor()) return;
    ShowLobbyMenus(true);
    lobby->SetLobbyCamera(nullptr, Lobby::LobbyCameraType::Zoom);
    lobby->SetCurActor(nullptr);
}
