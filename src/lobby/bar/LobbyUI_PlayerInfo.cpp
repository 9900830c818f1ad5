#include "lobby/bar/LobbyUI_PlayerInfo.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "net/account/Helper_Account.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/ExpBarUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(LobbyUI_PlayerInfo, Component,
                   FIELDS(actorImage, accountLevelText, playerNameText, teamExpBar))

void LobbyUI_PlayerInfo::OnEnable() {
    Listen(ActorDataMgr::eventChangedProfileActor, Bind<&LobbyUI_PlayerInfo::SetDelegatorActor>(this));
    Listen(AccountMgr::eventChangedAccountLevel, Bind<&LobbyUI_PlayerInfo::notifyChangedAccountLevel>(this));
    Listen(AccountMgr::eventChangedAccountExp, Bind(this, [this](int32_t, int32_t) { UpdateExpBar(); }));
    Listen(AccountMgr::eventChangedNickName, Bind<&LobbyUI_PlayerInfo::notifyChangedNickName>(this));
    // Until the player chooses a face, it is that of the team's first hero.
    const Shared<ActorData> chosen = ActorDataMgr::Instance()->ProfileActorData();
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    SetDelegatorActor(chosen || team.empty() ? chosen : team.front());
}

void LobbyUI_PlayerInfo::OnDisable() { Helper_UI::Unload_UIAssetIcon(actorImage); }

void LobbyUI_PlayerInfo::SetDelegatorActor(Shared<ActorData> actorData) {
    if (actorData && actorImage) actorImage->LoadImage(actorData->actorScript()->IconPath);
    notifyChangedNickName(AccountMgr::Instance()->nickName());
    notifyChangedAccountLevel(0, AccountMgr::Instance()->accountLevel);
    UpdateExpBar();
}

void LobbyUI_PlayerInfo::UpdateExpBar() {
    if (!teamExpBar) return;
    const AccountMgr& account = *AccountMgr::Instance();
    const int32_t level = account.accountLevel;
    const int32_t end =
        level == GameDB::MaxAccountLevel ? Helper_Account::GetLevelMaxExp() : account.accountMaxExp;
    teamExpBar->Init(level, account.accountExp(), account.accountMinExp, account.accountMaxExp, false);
    teamExpBar->PlayNextStateNoAni(level, account.accountExp(), account.accountMinExp, end, 2);
}

void LobbyUI_PlayerInfo::notifyChangedAccountLevel(int32_t, int32_t level) {
    Helper_UI::SetText(accountLevelText, std::to_string(level));
}

void LobbyUI_PlayerInfo::notifyChangedNickName(std::string name) { Helper_UI::SetText(playerNameText, name); }
