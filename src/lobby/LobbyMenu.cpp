#include "lobby/LobbyMenu.h"

#include <algorithm>

#include "engine/world/SceneObject.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/items/ItemInfo.h"
#include "roster/items/ItemInfoMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyMenu, Component, FIELDS(objArray))
DESCRIBE_COMPONENT(LobbyMenuName, Component, FIELDS(_contentType, unlockImage, lockImage, clearImage))
DESCRIBE_COMPONENT(LobbyTempleNew, Component, FIELDS(newCkeck))

void LobbyMenu::SetOtherPlayerMode(bool on) {
    for (const Ref<SceneObject>& object : objArray) Helper_UI::SetActive(object, !on);
}

void LobbyMenuName::OnEnable() {
    Listen(AccountMgr::eventChangedAccountLevel, Bind(this, [this](int32_t, int32_t) { Init(); }));
    Listen(ContentsUnlockChecker::eventChangedUnlockContent, Bind(this, [this](bool) { Init(); }));
    Init();
}

void LobbyMenuName::Init() {
    const bool isOpen = ContentsUnlockChecker::Instance()->IsContentUnlock(_contentType, 0);
    Helper_UI::SetActive(unlockImage, isOpen);
    Helper_UI::SetActive(lockImage, !isOpen);
    Helper_UI::SetActive(clearImage, false);
}

void LobbyTempleNew::Init() {
    const auto items = ItemInfoMgr::Instance()->GetItemListByTypeID(GDE_ItemType::ActorSummon);
    const auto isOwned = [](const Shared<ItemInfo>& item) { return item->ItemCount() > 0; };
    if (!items.empty()) Helper_UI::SetActive(newCkeck, std::ranges::any_of(items, isOwned));
}

void LobbyTempleNew::OnDisable() { Helper_UI::SetActive(newCkeck, false); }
