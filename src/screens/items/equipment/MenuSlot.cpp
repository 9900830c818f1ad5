/*
 * Gives a tab or filter button its name, and for jewels its icon, by type, and switches its
 * pictures between selected and normal.
 */
#include "screens/items/equipment/MenuSlot.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(MenuSlot, Component,
                   FIELDS(button, buttonIconImg, buttonName, buttonImg, selectSprite, normalSprite,
                          unlockSprite, iconImg, iconSelectSprite, iconNormalSprite, craftNotice, equipNotice,
                          _jewelType, _partsType))

void MenuSlot::Init(GDE_ItemJewelType jewelType) {
    _jewelType = jewelType;
    // The type is stored even for None, so _jewelType is right for whoever reads it from the slot.
    if (jewelType == GDE_ItemJewelType::None) return;
    // The enum's text is the name of the image, so a new jewel type needs an image of the same
    // name.
    if (buttonIconImg) buttonIconImg->LoadImage(EnumText(jewelType), true);
    Helper_UI::Write(buttonName, LocalizeMgr::Instance()->GetJewelTypeLocalizeStr(jewelType));
}

void MenuSlot::Init(GDE_ItemPartsType partsType) {
    _partsType = partsType;
    Helper_UI::Write(buttonName, LocalizeMgr::Instance()->GetItemPartsLocalizeStr(partsType));
}

void MenuSlot::SelectMenu(bool isSelect) {
    // Icon and background are switched independently, since a button may have just one of them.
    if (iconImg) iconImg->SetSprite(isSelect ? iconSelectSprite : iconNormalSprite);
    if (buttonImg) buttonImg->SetSprite(isSelect ? selectSprite : normalSprite);
}

void MenuSlot::SetEquipNotice(bool isNotice) { Helper_UI::SetActive(equipNotice, isNotice); }
