#include "lobby/LobbyMenuObject.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/world/SceneObject.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LobbyMenuCond, Component, FIELDS())
DESCRIBE_COMPONENT(LobbyMenuCond_Disable, LobbyMenuCond, FIELDS(), OPERATIONS(OnClickDisable))
DESCRIBE_COMPONENT(LobbyMenuCond_Unlock, LobbyMenuCond, FIELDS(_contentType))
DESCRIBE_COMPONENT(LobbyMenuObject, Component,
                   FIELDS(openWindowType, openSubWindowType, lockImageObj, pushEffectObject,
                          clickEffectObject, openDelay),
                   OPERATIONS(OpenUI))

bool LobbyMenuCond::CheckCondition() {
    if (IsUsableMenu()) return true;
    PrintCondMsgBox();
    return false;
}

void LobbyMenuCond_Disable::PrintCondMsgBox() {
    Helper_MsgBox::LocalizeDefault(nullptr, "ui_common_notice", "ui_update_prepare_desc");
}

bool LobbyMenuCond_Unlock::IsUsableMenu() const {
    return ContentsUnlockChecker::Instance()->IsContentUnlock(_contentType, 0);
}

void LobbyMenuCond_Unlock::PrintCondMsgBox() { Helper_Account::ShowContentsLockMsg(_contentType); }

void LobbyMenuObject::OnCreate() {
    GetObject()->tag = TAG_LOBBY_MENU;
    _condList = GetObject()->GetComponents<LobbyMenuCond>();
}

void LobbyMenuObject::OnEnable() {
    Clear();
    if (GetComponent<LobbyMenuCond_Unlock>()) {
        Listen(AccountMgr::eventChangedAccountLevel,
               Bind(this, [this](int32_t, int32_t) { UpdateMenuState(); }));
        Listen(ContentsUnlockChecker::eventChangedUnlockContent,
               Bind(this, [this](bool) { UpdateMenuState(); }));
    }
    UpdateMenuState();
}

void LobbyMenuObject::UpdateMenuState() { Helper_UI::SetActive(lockImageObj, !IsUsableMenu()); }

void LobbyMenuObject::OnPushMenu() { Helper_UI::SetActive(pushEffectObject, true); }

void LobbyMenuObject::OnClickMenu() {
    if (openDelay <= 0) return OpenUI();
    Helper_UI::SetActive(clickEffectObject, true);
    if (!_processClick.IsRunning()) StartRoutine(_processClick, OnProcess_Click());
}

Routine LobbyMenuObject::OnProcess_Click() {
    co_await WaitSeconds(openDelay);
    OpenUI();
}

void LobbyMenuObject::Clear() {
    Helper_UI::SetActive(pushEffectObject, false);
    Helper_UI::SetActive(clickEffectObject, false);
}

void LobbyMenuObject::OpenUI() {
    Clear();
    if (!CheckUsableMenu()) return;
    if (openWindowType != WindowType::none)
        UIMgr::Instance()->OpenHereOrInLobby(openWindowType);
    else if (openSubWindowType != SubWindowType::none)
        UIMgr::Instance()->OpenHere(openSubWindowType);
    else
        Log::DebugError("invalid UIType");
}

bool LobbyMenuObject::IsUsableMenu() const {
    return std::ranges::all_of(_condList,
                               [](const Ref<LobbyMenuCond>& cond) { return cond->IsUsableMenu(); });
}

bool LobbyMenuObject::CheckUsableMenu() const {
    return std::ranges::all_of(_condList,
                               [](const Ref<LobbyMenuCond>& cond) { return cond->CheckCondition(); });
}
