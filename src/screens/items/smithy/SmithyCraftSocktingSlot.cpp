#include "screens/items/smithy/SmithyCraftSocktingSlot.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/Helper_Item.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftSocktingSlot, SmithyCraftSlot,
                   FIELDS(_slot, _buttonImg, _ableSprite, _notAbleSprite))
DESCRIBE_COMPONENT(ScrollContent_SocketItem, ScrollContent<>, FIELDS())

void SmithyCraftSocktingSlot::Init(Shared<EquipItem> item) {
    if (!item) return;
    _item = item;
    _eventButton->clicked.Clear();
    if (!item->_info) return;
    _eventButton->clicked.Add(Bind<&SmithyCraftSocktingSlot::OnSelectItem>(this));
    Helper_UI::SetSprite(_buttonImg, item->IsOpenJewelSocket() ? _notAbleSprite : _ableSprite);
    Helper_Smithy::ShowItem(_slot, *item);
    Helper_UI::Write(_itemName, Helper_Item::ColoredName(*item));
}

void SmithyCraftSocktingSlot::OnSelectItem() {
    if (_item) EquipItemMgr::Instance()->SocketingEquipItem(_item);
}

void SmithyCraftSocktingSlot::OnEnable() {
    Listen(EquipItemMgr::eventChangeItemData, Bind<&SmithyCraftSocktingSlot::OnCahngeJewelSlot>(this));
}

void SmithyCraftSocktingSlot::OnCahngeJewelSlot(uint64_t itemidx) {
    if (_item && _item->_serialID == itemidx) Init(_item);
}
