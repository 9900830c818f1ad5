#include "lobby/LobbyUI_PlayerInfo.h"

#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyUI_PlayerInfo, Component, FIELDS(accountLevelText, playerNameText))

void LobbyUI_PlayerInfo::OnEnable() {
    Listen(AccountMgr::eventChangedAccountLevel, Bind<&LobbyUI_PlayerInfo::notifyChangedAccountLevel>(this));
    Listen(AccountMgr::eventChangedNickName, Bind<&LobbyUI_PlayerInfo::notifyChangedNickName>(this));
    notifyChangedAccountLevel(0, AccountMgr::Instance()->accountLevel);
    notifyChangedNickName(AccountMgr::Instance()->nickName());
}

void LobbyUI_PlayerInfo::notifyChangedAccountLevel(int32_t, int32_t level) {
    Helper_UI::SetText(accountLevelText, std::to_string(level));
}

void LobbyUI_PlayerInfo::notifyChangedNickName(std::string name) { Helper_UI::SetText(playerNameText, name); }
