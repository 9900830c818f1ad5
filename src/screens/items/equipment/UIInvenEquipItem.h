#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "ui/lists/ScrollContent.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorData;
class EquipItem;
class HeroInfoWindow_Item;
class UIEquipItem;
class UIItemDetail;

// A row of the equipment list: a piece, and how the hero's ratings would change if he wore it.
class UIInvenEquipItem : public Component {
    DESCRIBED_COMPONENT
public:
    static bool IsTwin(const EquipItem& ring, const Shared<EquipItem>& worn);
    // Where the hero would wear it. A ring takes the place of its twin, or else a free finger.
    static GDE_ItemSlotType SlotFor(const Shared<ActorData>& hero, const EquipItem& item);

    void SetItem(const Shared<EquipItem>& data, const Shared<ActorData>& selectedActor,
                 const Ref<HeroInfoWindow_Item>& herowin);
    const Shared<EquipItem>& GetItem() const { return _data; }
    void ShowCompareInfo(const Ref<Text>& text, const Ref<Image>& img, float value);
    void ShowSelectedMark(const std::vector<uint64_t>& serialIDList);
    void ShowItemDetail();  // without buttons, and beside the list
    void CloseItemDetail();

    Ref<Button> _button;
    Ref<Text> _textDamage;
    Ref<Text> _textArmor;
    GDE_ItemSlotType _slotType{};
    bool isCurrent = false;  // the hero wears it

private:
    Ref<UIEquipItem> _equipItem;
    Ref<Image> compareDamgeImage;
    Ref<Image> compareArmorImage;
    Ref<Sprite> increaseSprite;
    Ref<Sprite> decreaseSprite;
    Ref<SceneObject> abiltyGroUp;
    Ref<SceneObject> currentEquip;
    Ref<SceneObject> _selectedMark;

    Shared<EquipItem> _data;
    Shared<ActorData> _selectActor;
    Ref<HeroInfoWindow_Item> _herowin;
    Ref<UIItemDetail> _itemDetail;
};

class ScrollContent_UIInvenEquipItem : public ScrollContent<UIInvenEquipItem> {
    DESCRIBED_COMPONENT
};
