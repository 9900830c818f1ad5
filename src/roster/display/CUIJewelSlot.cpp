/*
 * Fills a slot either as a colour tab or as a jewel with its name, icon, count and effect.
 * SetJewel remembers the jewel, its equipment and the list it came from, and OnEquipPopUp later
 * hands the first two to the popup of that list. The effect comes from TotalAbility, so the slot
 * shows the same pair that the sums use.
 */
#include "roster/display/CUIJewelSlot.h"

#include "data/ProgramItemScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/TotalAbility.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/JewelSocketUI.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "screens/items/inventory/EquipJewelPopUp.h"
#include "screens/items/inventory/UIInvenJewel.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(CUIJewelSlot, Component,
                   FIELDS(_itemImage, _socketUI, _emptySlotSprite, _jewelAbilityType, _jewelName,
                          _jewelAbilityValue, _jewelCount, _button, jewelSlotIndex, _JewelType, _selected),
                   OPERATIONS(OnEquipPopUp))

void CUIJewelSlot::SetJewelTab(GDE_ItemJewelType jewelType, bool selected) {
    using enum GDE_ItemJewelType;
    _JewelType = jewelType;
    // Has to be set before SetItemImage, which reads it for the tint.
    _selected = selected;
    if (jewelType == Ruby || jewelType == Emerald || jewelType == Sapphire || jewelType == Topaz)
        SetItemImage(UIAssetIcon::IconType::Item, EnumText(jewelType));
}

void CUIJewelSlot::SetItemImage(UIAssetIcon::IconType type, const std::string& path) {
    if (_itemImage) {
        _itemImage->iconType = type;
        _itemImage->LoadImage(path);
    }
    // Tints the image on the slot's own object, not _itemImage, and does so even if _itemImage is
    // missing.
    if (const Ref<Image> image = GetComponent<Image>())
        image->SetColor(_selected ? Color::white : Color{0.5f, 0.5f, 0.5f, 1});
}

void CUIJewelSlot::SetJewel(const Shared<JewelItem>& item, const Shared<EquipItem>& parent,
                            const Ref<UIInvenJewel>& inven) {
    _jewelitem = item;
    _parentItem = parent;
    // Comes before the test for a jewel, so the socket display follows the equipment for an empty
    // socket too.
    if (_socketUI) _socketUI->InitJewelSocket(parent);
    if (!item || !item->_script) return ReleaseSlot();
    // A call without a list keeps the one given earlier, so the popup can still be opened.
    if (inven) _inven = inven;
    const GDS_ItemJewel& row = *item->_script;
    _JewelType = row.ItemJewelType;
    Helper_UI::Write(_jewelName, LocalizeMgr::Instance()->GetItemColorLocalizeStr(
                                     row.InName, EnumText(row.ItemGradeType)));
    SetItemImage(UIAssetIcon::IconType::Item, row.IconPath);
    // The effect depends on the part the jewel sits in, so there is nothing to work out without
    // equipment.
    if (!parent) return;
    if (_jewelAbilityType && _jewelAbilityValue) {
        // Starts from a default pair, which stays as it is for a part that takes no jewel ability.
        auto [type, value] = Ability();
        TotalAbility::GetAbiltyTypeValue(parent->_script->ItemPartsType, item, type, value);
        _jewelAbilityType->SetLocaleKey(EnumText(type));
        _jewelAbilityValue->SetText(ItemAbilitySlotUI::GetValueText(value, type));
    }
    Helper_UI::Write(_jewelCount, std::to_string(item->_count));
}

// Clears only the display; the remembered jewel, equipment and list stay.
void CUIJewelSlot::ReleaseSlot() {
    Helper_UI::SetKey(_jewelAbilityType, "ui_equip_empty_socket");
    Helper_UI::Write(_jewelAbilityValue, "");
    Helper_UI::Write(_jewelCount, "");
    Helper_UI::Write(_jewelName, "");
    Helper_UI::Unload_UIAssetIcon(_itemImage);
}

void CUIJewelSlot::OnEquipPopUp() {
    if (_inven && _inven->equipjewelPopUp)
        _inven->equipjewelPopUp->Init(_jewelitem, _parentItem, jewelSlotIndex);
}
