#include "lobby/bar/LobbyUI_Marks.h"

#include "core/util/Helper_Time.h"
#include "engine/platform/Log.h"
#include "meta/mail/MailDataMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyUI_Mail, Component, FIELDS(newMailImage))
DESCRIBE_COMPONENT(LobbyUI_HeroIcon, Component, FIELDS(newImage))
DESCRIBE_COMPONENT(LobbyUI_Mission, Component, FIELDS(completeImage))

void LobbyUI_Mail::OnEnable() {
    Listen(MailDataMgr::eventNewMail, Bind(this, [this] { Helper_UI::SetActive(newMailImage, true); }));
    Helper_UI::SetActive(newMailImage, MailDataMgr::Instance()->isNewMail);
}

void LobbyUI_Mail::OnPointerClick(const PointerEvent&) { Log::Error("no open mailbox window."); }

bool LobbyUI_Mail::IsVipReward() {
    const DateTime now = ServerTime::Instance()->Now();
    if (now.GetTicks() >= AccountMgr::Instance()->vipExpireDate) return false;
    int64_t& lastReward = MailDataMgr::Instance()->vipRewardDate;
    if (lastReward != 0 && !Helper_Time::IsDiffDay(DateTime(lastReward), now)) return false;
    lastReward = now.GetTicks();
    return true;
}
