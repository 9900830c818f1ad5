#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

// Has a code typed before an account may be reset. The server knows no reset, so no button opens this, and
// confirming does nothing.
class OptionPopup_GameReset : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenPopup();
    void ClosePopup() { GetObject()->SetActive(false); }
    void ReflashCaptcha();
    bool CheckInputGaptcha() const;
    void OnValueChange(std::string);
    void OnClick_Reset();

private:
    void OnMsgBoxEvent_Reset(bool) {}

    Ref<Text> captchaText;
    Ref<InputField> captchaInputField;
    Ref<Button> acceptResetButton;
    std::string _captchaOrg;
};
