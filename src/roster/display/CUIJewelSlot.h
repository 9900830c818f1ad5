#pragma once

#include <string>

#include "data/tables/DesignEnums.h"
#include "ui/widgets/UIAssetIcon.h"

namespace engine {
class Button;
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class ItemSocketUI;
class JewelItem;
class LocalizeString;
class UIInvenJewel;

// A jewel with what it gives in a certain piece of equipment, or the tab of one colour of jewels.
class CUIJewelSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void SetJewelTab(GDE_ItemJewelType jewelType, bool selected);
    void SetItemImage(UIAssetIcon::IconType type, const std::string& path);  // and greys it unless selected
    // Without a jewel it says that the socket is empty. `inven` is the list that lets the player set it.
    void SetJewel(const Shared<JewelItem>& item, const Shared<EquipItem>& parent,
                  const Ref<UIInvenJewel>& inven);
    void ReleaseSlot();
    void OnEquipPopUp();

    Ref<UIAssetIcon> _itemImage;
    Ref<ItemSocketUI> _socketUI;
    Ref<Sprite> _emptySlotSprite;
    Ref<LocalizeString> _jewelAbilityType;
    Ref<LocalizeString> _jewelName;
    Ref<Text> _jewelAbilityValue;
    Ref<Text> _jewelCount;
    Ref<Button> _button;
    int32_t jewelSlotIndex = 1;  // the socket that it would go into
    GDE_ItemJewelType _JewelType{};
    bool _selected = false;

private:
    Shared<JewelItem> _jewelitem;
    Shared<EquipItem> _parentItem;
    Ref<UIInvenJewel> _inven;
};
