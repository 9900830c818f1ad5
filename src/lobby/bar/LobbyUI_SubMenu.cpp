#include "lobby/bar/LobbyUI_SubMenu.h"

#include "meta/mail/MailDataMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyUI_SubMenu, Component, FIELDS(tagetUI), OPERATIONS(OnClickActiveTagetUI))
DESCRIBE_COMPONENT(LobbyUI_SubMenuGroup, Component, FIELDS(newImage, subMenuList), OPERATIONS(ClearTagetUI))

void LobbyUI_SubMenu::SetActvie(bool _active) { Helper_UI::SetActive(tagetUI, _active); }

void LobbyUI_SubMenuGroup::OnEnable() {
    ClearTagetUI();
    Listen(MailDataMgr::eventNewMail, Bind<&LobbyUI_SubMenuGroup::OnNewmail>(this));
    SetActiveNewImage(MailDataMgr::Instance()->isNewMail);
}

void LobbyUI_SubMenuGroup::ClearTagetUI() {
    for (const Ref<LobbyUI_SubMenu>& entry : subMenuList)
        if (entry) entry->SetActvie(false);
}

void LobbyUI_SubMenuGroup::SetActiveNewImage(bool _active) { Helper_UI::SetActive(newImage, _active); }
