/*
 * Message boxes around one slot, the second with a price added. A caller fills the slot with one
 * of the three slot calls, and for the second box also calls Init for the price; neither does the
 * work of the other.
 */
#pragma once

#include "data/tables/DesignEnums.h"
#include "ui/boxes/MessageBoxUI.h"

namespace engine {
class Image;
}

class LocalizeString;
class RewardItem;
class SpriteList;
struct MessageBoxInfo_Actor;
struct MessageBoxInfo_Icon;
struct MessageBoxInfo_Item;
struct MessageBoxInfo_Rune;

// With one item, hero or rune.
class MessageBox_Slot : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void InitItemSlot(const MessageBoxInfo_Item& info, GDE_RewardType type, const std::string& okKey = {},
                      const std::string& cancelKey = {}, const std::string& thirdKey = {});
    void InitActorSlot(const MessageBoxInfo_Actor& info, const std::string& okKey = {},
                       const std::string& cancelKey = {}, const std::string& thirdKey = {});
    // Ends in InitItemSlot with the rune type.
    void InitRuneSlot(const MessageBoxInfo_Rune& info, const std::string& okKey = {},
                      const std::string& cancelKey = {}, const std::string& thirdKey = {});
    // Empties the slot only; text, buttons and name stay.
    void Clear();

    Ref<RewardItem> rewardItem;
    Ref<LocalizeString> itemName;
};

// And with what it costs.
class MessageBox_SlotIcon : public MessageBox_Slot {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_Icon& info);
    void SetIconInfo(int32_t iconType, int32_t iconCount);

    // The same three fields as in MessageBox_Icon, repeated because this box derives from
    // MessageBox_Slot instead.
    Ref<Image> imgIcon;
    Ref<SpriteList> prefabsPriceList;  // by type
    Ref<Text> textIcon;
};
