/*
 * Shows a single reward slot with a name in a message box, and in the derived box a price as well.
 * Items, heroes and runes each have their own entry, but a rune is first turned into item info and
 * then takes the path of an item. The price is filled by a separate call.
 */
#include "ui/boxes/MessageBox_Slot.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardItem.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/RuneItem.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(MessageBox_Slot, MessageBoxUI, FIELDS(rewardItem, itemName))
DESCRIBE_COMPONENT(MessageBox_SlotIcon, MessageBox_Slot, FIELDS(imgIcon, prefabsPriceList, textIcon))

void MessageBox_Slot::InitItemSlot(const MessageBoxInfo_Item& info, GDE_RewardType type,
                                   const std::string& okKey, const std::string& cancelKey,
                                   const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    Helper_UI::SetKey(itemName, info.itemName);
    // The text and the name are set by now, so a layout without a slot still shows them.
    if (!rewardItem) return;
    rewardItem->SetRewardItem(info.itemID, info.itemLv, info.itemCount, false, type, info.serialID, false);
    // Slot and tooltip may each be missing. They are looked up after the reward is filled, so the
    // flag goes to the tooltip of the slot now in use.
    if (const auto& slot = rewardItem->_standardItemSlot; slot && slot->tooltip())
        slot->tooltip()->_useTargetParentCanvas = true;
}

void MessageBox_Slot::InitActorSlot(const MessageBoxInfo_Actor& info, const std::string& okKey,
                                    const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    // A hero comes without a name key here, so the key of an item shown before is replaced.
    Helper_UI::SetKey(itemName, "");
    if (rewardItem) rewardItem->SetRewardActor(info.actorData);
}

void MessageBox_Slot::InitRuneSlot(const MessageBoxInfo_Rune& info, const std::string& okKey,
                                   const std::string& cancelKey, const std::string& thirdKey) {
    // Only text and button type are given here; the other fields keep their defaults when there is
    // no rune.
    MessageBoxInfo_Item item{info.title, info.desc, info.btnType};
    if (const Shared<RuneItem>& rune = info.runeData) {
        // ID and name come from the rune's table entry, while the serial tells this one rune from
        // others of its kind.
        item.itemID = rune->_script->ID;
        item.itemName = rune->_script->InName;
        item.serialID = rune->_serialID;
    }
    InitItemSlot(item, GDE_RewardType::Rune, okKey, cancelKey, thirdKey);
}

void MessageBox_Slot::Clear() {
    if (rewardItem) rewardItem->Clear();
}

void MessageBox_SlotIcon::Init(const MessageBoxInfo_Icon& info) {
    SetIconInfo(info.iconType, info.iconCount);
}

// Unlike MessageBox_Icon, this writes the amount as plain digits: 12500 stays 12500.
void MessageBox_SlotIcon::SetIconInfo(int32_t iconType, int32_t iconCount) {
    if (imgIcon && prefabsPriceList) imgIcon->SetSprite(prefabsPriceList->GetSprite(iconType));
    SetText(textIcon, std::to_string(iconCount));
}
