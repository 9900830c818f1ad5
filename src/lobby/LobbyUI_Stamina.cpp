#include "lobby/LobbyUI_Stamina.h"

#include "engine/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"

DESCRIBE_COMPONENT(LobbyUI_Stamina, Component, FIELDS(staminaFillImage, valueText))

void LobbyUI_Stamina::OnEnable() {
    Listen(AccountMgr::eventChangedStamina, Bind<&LobbyUI_Stamina::SetStamina>(this));
    SetStamina(AccountMgr::Instance()->stamina());
}

void LobbyUI_Stamina::SetStamina(int32_t value) {
    const int32_t maximum = AccountMgr::Instance()->MaxStamina();
    if (!valueText || maximum <= 0) return;
    const float part = static_cast<float>(value) / static_cast<float>(maximum);
    if (staminaFillImage) staminaFillImage->SetFill(part);
    valueText->SetText(value == maximum ? "100%" : FormatNumber(part * 100, "0.00") + "%");
}
