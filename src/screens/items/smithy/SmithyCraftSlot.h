#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

class GrayUI;
class LocalizeString;
class UIAssetIcon;
struct GDS_ItemCraft;
struct GDS_ItemCraftMaterial;

// What the smithy's cells and its craft panel have in common. Each kind uses the widgets that it needs.
class SmithyCraftSlot : public Component {
    DESCRIBED_COMPONENT
public:
    enum class CraftState { None, Ing, Lock, Complete };

    DataRef<GDS_ItemCraft> _script;
    DataRef<GDS_ItemCraftMaterial> _materialScript;

protected:
    void SetGray(bool on);

    Ref<UIAssetIcon> _itemImage;
    Ref<Image> _lockImage;
    Ref<LocalizeString> _itemName;
    Ref<LocalizeString> _itemCount;
    Ref<LocalizeString> _userCount;
    Ref<Button> _eventButton;
    Ref<Button> _eventButton_sub;
    Ref<GrayUI> _grayUI;
};
