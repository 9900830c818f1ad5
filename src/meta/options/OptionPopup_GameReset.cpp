#include "meta/options/OptionPopup_GameReset.h"

#include "engine/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(OptionPopup_GameReset, Component,
                   FIELDS(captchaText, captchaInputField, acceptResetButton),
                   OPERATIONS(OpenPopup, ClosePopup, OnValueChange, OnClick_Reset))

void OptionPopup_GameReset::OpenPopup() {
    GetObject()->SetActive(true);
    ReflashCaptcha();
}

void OptionPopup_GameReset::ReflashCaptcha() {
    _captchaOrg = FormatInteger(Random::Range(0, 999999), "D6");
    std::string spaced;
    for (const char digit : _captchaOrg) spaced += {digit, ' '};
    spaced.pop_back();
    Helper_UI::Write(captchaText, spaced);
    captchaInputField->SetText("");
    OnValueChange("");
}

bool OptionPopup_GameReset::CheckInputGaptcha() const {
    return !_captchaOrg.empty() && captchaInputField->GetText() == _captchaOrg;
}

void OptionPopup_GameReset::OnValueChange(std::string) {
    Helper_UI::SetInteractive(acceptResetButton, CheckInputGaptcha());
}

void OptionPopup_GameReset::OnClick_Reset() {
    if (CheckInputGaptcha())
        Helper_MsgBox::LocalizeDefault(Bind<&OptionPopup_GameReset::OnMsgBoxEvent_Reset>(this),
                                       "ui_setup_option_reset_recall_title",
                                       "ui_setup_option_reset_recall_desc", MessageButtonType::OK_CANCEL);
}
