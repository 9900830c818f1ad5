/*
 * Declares a message box with one more text, whose Init takes its values one by one instead of an
 * info struct.
 */
#pragma once

#include "ui/boxes/MessageBoxUI.h"

// With a second description.
class MessageBox_Desc : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const std::string& title, const std::string& desc, const std::string& secondDesc,
              MessageButtonType buttons, const std::string& okKey = {}, const std::string& cancelKey = {},
              const std::string& thirdKey = {});

    Ref<Text> _secondDescText;
};
