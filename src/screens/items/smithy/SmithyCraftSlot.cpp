#include "screens/items/smithy/SmithyCraftSlot.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(SmithyCraftSlot, Component,
                   FIELDS(_itemImage, _lockImage, _itemName, _itemCount, _userCount, _eventButton,
                          _eventButton_sub, _grayUI))

void SmithyCraftSlot::SetGray(bool on) {
    if (!_grayUI) _grayUI = GetComponent<GrayUI>();
    if (_grayUI) _grayUI->SetGrayMaterial(on);
}
