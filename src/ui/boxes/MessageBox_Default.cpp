/*
 * Passes the title, description and buttons of its info on to InitText and adds nothing of its
 * own.
 */
#include "ui/boxes/MessageBox_Default.h"

#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_Default, MessageBoxUI, FIELDS())

void MessageBox_Default::Init(const MessageBoxInfo_Default& info, const std::string& okKey,
                              const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
}
