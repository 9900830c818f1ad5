/*
 * Answers each request for a message box through NotBuilt, without reading the arguments. When
 * that call returns, the box functions give back an empty Ref and GetContentsName an empty string,
 * so a caller has to test the result before using it.
 */
#include "ui/Helper_MsgBox.h"

#include "core/NotBuilt.h"

std::string Helper_MsgBox::GetContentsName(const std::string&) {
    NotBuilt();
    return {};
}

// The answer callback is neither kept nor called here, so nothing that must happen may hang on it
// alone.
Ref<MessageBox> Helper_MsgBox::LocalizeDefault(const Answer&, const std::string&, const std::string&,
                                               MessageButtonType, bool, const std::string&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> Helper_MsgBox::ShowQuitGame(const std::string&, const std::string&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> Helper_MsgBox::ShowQuit_Localize(const std::string&, const std::string&, const Params&) {
    NotBuilt();
    return {};
}

void Helper_MsgBox::ShowError_Exlore() { NotBuilt(); }

void Helper_MsgBox::ShowWarning_ExitTeamSetting(const Answer&) { NotBuilt(); }

void Helper_MsgBox::ShowWarning_DefenseTeamSetting() { NotBuilt(); }

Ref<MessageBox> Helper_MsgBox::ShowErrorCode(int32_t, int32_t, const Answer&, const Params&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> Helper_MsgBox::ShowAskCode(int32_t, const Answer&, bool, const Params&) {
    NotBuilt();
    return {};
}

Ref<MessageBox> Helper_MsgBox::ShowNotifyCode(int32_t, const Answer&, bool, const Params&) {
    NotBuilt();
    return {};
}
