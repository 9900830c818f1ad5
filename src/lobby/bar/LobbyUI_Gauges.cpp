#include "lobby/bar/LobbyUI_Gauges.h"

#include <algorithm>

#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBox.h"
#include "ui/localize/TextWidgets.h"

DESCRIBE_COMPONENT(LobbyUI_Stamina, LobbyUI_Counter,
                   FIELDS(staminaFillImage, staminaImage, tooltipStaminaiImage, goodSprite, normalSprite,
                          badSprite, timerText, _timerObj),
                   OPERATIONS(OnStaminaMessage))
DESCRIBE_COMPONENT(LobbyUI_Corruption, LobbyUI_Counter, FIELDS(gauge, timerText, _RemainedTime))
DESCRIBE_COMPONENT(LobbyUI_DungeonToken, LobbyUI_Counter, FIELDS(valueMaxText, timerText, _timerObj))

namespace {

// Answers the percent.
float ShowShare(const Ref<Text>& label, const Ref<Image>& gauge, int32_t value, int32_t maximum) {
    const float share = maximum > 0 ? static_cast<float>(value) / static_cast<float>(maximum) : 0;
    if (gauge) gauge->SetFill(share);
    Helper_UI::Write(label, FormatText(value == maximum ? "{0}%" : "{0:0.00}%", share * 100));
    return share * 100;
}

// Once in each interval of real time.
bool IsCheckDue(float& delay, float interval) {
    if (delay > 0) delay -= Time::UnscaledDeltaTime();
    if (delay > 0) return false;
    delay = interval;
    return true;
}

void ShowFrame(Ref<SceneObject>& frame, const Ref<Text>& timer, bool on) {
    if (!frame && timer) frame = timer->GetObject()->GetParent();
    Helper_UI::SetActive(frame, on);
}

// Asked each second, requests would pile up on a slow connection, and boxes when the server refuses.
bool ShouldAsk(int32_t secondsLeft) {
    return secondsLeft < 1 && !QWNetworkMgr::IsWaitingRecv() && !Scenes::FindComponent<MessageBox>();
}

}  // namespace

// ---- Stamina ----

void LobbyUI_Stamina::OnEnable() {
    LobbyUI_Tooltip::OnEnable();
    Listen(AccountMgr::eventChangedStamina, Bind<&LobbyUI_Stamina::notifyChangedStamina>(this));
    SetStamina(AccountMgr::Instance()->stamina());
}

void LobbyUI_Stamina::SetStamina(int32_t value) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (valueText) {
        if (value > 0) WriteTimer(account->GetRemainStaminaRefrechSecond());
        const float percent = ShowShare(valueText, staminaFillImage, value, account->MaxStamina());
        const Ref<Sprite> state = percent >= 100                        ? badSprite
                                  : percent >= GameDB::FatigueIconRange ? normalSprite
                                                                        : goodSprite;
        for (const Ref<Image>& image : {staminaImage, tooltipStaminaiImage})
            if (image && percent >= 0) image->SetSprite(state);
    }
    SetActiveTimer();
}

void LobbyUI_Stamina::SetActiveTimer() {
    Helper_UI::SetActive(timerText, AccountMgr::Instance()->IsNeedStaminaRefresh());
    ShowFrame(_timerObj, timerText, true);
}

void LobbyUI_Stamina::OnUpdate() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (!account->IsNeedStaminaRefresh()) return;
    if (!IsCheckDue(remain_stamina_check_delay, interval_stamina_refresh_check)) return;
    const int32_t seconds = account->GetRemainStaminaRefrechSecond();
    WriteTimer(seconds);
    SetActiveTimer();
    if (ShouldAsk(seconds)) QWNetworkMgr::Instance()->SendFatigueRefresh();
}

void LobbyUI_Stamina::WriteTimer(int32_t seconds) {
    seconds = std::max(seconds, 0);
    Helper_UI::Write(timerText, FormatText("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60));
}

// ---- Corruption ----

void LobbyUI_Corruption::OnEnable() {
    LobbyUI_Tooltip::OnEnable();
    Listen(AccountMgr::eventChangedCorruption, Bind<&LobbyUI_Corruption::notifyChangedCorruption>(this));
    SetCorruption(AccountMgr::Instance()->corruption());
}

void LobbyUI_Corruption::SetCorruption(int32_t value) {
    Helper_UI::SetActive(timerText, false);
    if (!valueText) return;
    const int32_t maximum = AccountMgr::Instance()->MaxCorruiption;
    ShowShare(valueText, gauge, value, maximum);
    if (value < maximum) return;
    Helper_UI::SetActive(timerText, true);
    if (_RemainedTime)
        _RemainedTime->Init(static_cast<float>(ServerTime::Instance()->GetRemainedSecondToNextDay()));
}

// ---- Tickets ----

void LobbyUI_DungeonToken::OnEnable() {
    LobbyUI_Tooltip::OnEnable();
    Listen(AccountMgr::eventChangedDailyTicket, Bind<&LobbyUI_DungeonToken::notifyChangedDailyTicket>(this));
    SetDailyTicket(AccountMgr::Instance()->dailyTicket());
}

void LobbyUI_DungeonToken::SetDailyTicket(int32_t value) {
    if (valueText && value > 0) WriteTimer(AccountMgr::Instance()->GetRemainDailyTicketRefreshSecond());
    WriteGoods(value);
    Helper_UI::Write(valueMaxText, "/" + std::to_string(GameDB::DailyTicketMax));
    SetActiveTimer();
}

void LobbyUI_DungeonToken::SetActiveTimer() {
    ShowFrame(_timerObj, timerText, AccountMgr::Instance()->IsNeedDailyTicketRefresh());
}

void LobbyUI_DungeonToken::OnUpdate() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    if (!account->IsNeedDailyTicketRefresh()) return;
    if (!IsCheckDue(remain_ticket_check_delay, interval_ticket_refresh_check)) return;
    const int32_t seconds = account->GetRemainDailyTicketRefreshSecond();
    WriteTimer(seconds);
    SetActiveTimer();
    if (ShouldAsk(seconds)) QWNetworkMgr::Instance()->SendDailyDungeonTicketRefresh();
}

void LobbyUI_DungeonToken::WriteTimer(int32_t seconds) {
    seconds = std::max(seconds, 0);
    Helper_UI::Write(
        timerText, FormatText("{0:D2}:{1:D2}:{2:D2}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60));
}
