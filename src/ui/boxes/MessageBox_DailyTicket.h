#pragma once

#include "ui/boxes/MessageBoxUI.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class LocalizeString;
struct MessageBoxInfo_DailyTicket;

// Asks before a ticket for the daily dungeons is bought: its price, and how many may still be bought today.
class MessageBox_DailyTicket : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_DailyTicket& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});
    void InitBuyInfo(const std::string& secondDesc, int32_t cost, int32_t have, int32_t buyCount,
                     bool isEnough);

    Ref<LocalizeString> _desc2;
    Ref<LocalizeString> _costHaveValueTxt;
    Ref<LocalizeString> _buyDesc;
    Ref<LocalizeString> _buyCountTxt;
    Ref<Image> _btnImg;  // looks like one of these, by whether the player can pay
    Ref<Sprite> ableSprite;
    Ref<Sprite> disableSprite;
};
