#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

class LocalizeString;
class UIAssetIcon;

// A tab or filter button of the item screens. Its owner binds the tap and says which one is selected. Scenes
// place the template "interface/MenuSlot"; a button may lack any of its widgets.
class MenuSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(GDE_ItemJewelType jewelType);  // None leaves icon and name as they are
    void Init(GDE_ItemPartsType partsType);  // the icon is the scene's
    void SelectMenu(bool isSelect);
    void SetEquipNotice(bool isNotice);

    Ref<Button> button;
    Ref<UIAssetIcon> buttonIconImg;
    Ref<LocalizeString> buttonName;
    Ref<Image> buttonImg;
    Ref<Sprite> selectSprite;
    Ref<Sprite> normalSprite;
    Ref<Sprite> unlockSprite;
    Ref<Image> iconImg;
    Ref<Sprite> iconSelectSprite;
    Ref<Sprite> iconNormalSprite;
    Ref<Image> craftNotice;
    Ref<Image> equipNotice;
    GDE_ItemJewelType _jewelType{};
    GDE_ItemPartsType _partsType{};
};
