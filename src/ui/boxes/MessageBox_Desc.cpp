/*
 * Writes the second description into its own text and leaves the rest to InitText, whose sizing
 * follows only the first description.
 */
#include "ui/boxes/MessageBox_Desc.h"

#include "engine/ui/Text.h"

DESCRIBE_COMPONENT(MessageBox_Desc, MessageBoxUI, FIELDS(_secondDescText))

void MessageBox_Desc::Init(const std::string& title, const std::string& desc, const std::string& secondDesc,
                           MessageButtonType buttons, const std::string& okKey, const std::string& cancelKey,
                           const std::string& thirdKey) {
    SetText(_secondDescText, secondDesc);
    InitText(title, desc, buttons, okKey, cancelKey, thirdKey);
}
