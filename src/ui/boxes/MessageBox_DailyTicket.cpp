/*
 * Fills the box that offers a ticket for the daily dungeons. Init writes the shared part through
 * InitText and leaves the rest to InitBuyInfo, which is public and can refresh the purchase
 * details alone. Each widget is checked by itself, so one that is absent does not hold up the
 * others.
 */
#include "ui/boxes/MessageBox_DailyTicket.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(MessageBox_DailyTicket, MessageBoxUI,
                   FIELDS(_desc2, _costHaveValueTxt, _buyDesc, _buyCountTxt, _btnImg, ableSprite,
                          disableSprite))

void MessageBox_DailyTicket::Init(const MessageBoxInfo_DailyTicket& info, const std::string& okKey,
                                  const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    InitBuyInfo(info.desc2, info.cost, info.have, info.buyCount, info.isEnough);
}

void MessageBox_DailyTicket::InitBuyInfo(const std::string& secondDesc, int32_t cost, int32_t have,
                                         int32_t buyCount, bool isEnough) {
    if (_desc2) _desc2->SetCustomText(secondDesc);
    // GetCostText takes what the player has first and the cost second, the reverse of this
    // method's own order.
    if (_costHaveValueTxt) _costHaveValueTxt->SetCustomText(Helper_UI::GetCostText(have, cost));
    if (_buyDesc) _buyDesc->SetLocaleKey("ui_dailydungeon_ticket_count");
    if (_buyCountTxt) _buyCountTxt->SetLocaleKey(std::to_string(buyCount));
    if (_btnImg) _btnImg->SetSprite(isEnough ? ableSprite : disableSprite);
}
