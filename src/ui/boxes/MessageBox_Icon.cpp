/*
 * Puts a currency picture and an amount on a message box. Init only unpacks its info for
 * SetIconInfo, which MessageBox_ImgIcon calls directly.
 */
#include "ui/boxes/MessageBox_Icon.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/Helper_Account.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(MessageBox_Icon, MessageBoxUI, FIELDS(imgIcon, prefabsPriceList, textIcon))

void MessageBox_Icon::Init(const MessageBoxInfo_Icon& info) { SetIconInfo(info.iconType, info.iconCount); }

void MessageBox_Icon::SetIconInfo(int32_t iconType, int32_t iconCount) {
    if (imgIcon && prefabsPriceList) imgIcon->SetSprite(prefabsPriceList->GetSprite(iconType));
    if (!textIcon || textIcon->GetText() == std::to_string(iconCount)) return;
    const std::string text = Helper_Account::ConvertGoodsNumber(iconCount);
    // The converted amount may carry color markup, which shows as plain letters unless rich text
    // is on.
    textIcon->SetRich(text.find("color") != std::string::npos);
    textIcon->SetText(text);
}
