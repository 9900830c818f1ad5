/*
 * Declares the plain message box, which adds no widgets and also serves as base for the purchase
 * boxes.
 */
#pragma once

#include "ui/boxes/MessageBoxUI.h"

struct MessageBoxInfo_Default;

// A title, a description and buttons.
class MessageBox_Default : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_Default& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});
};
