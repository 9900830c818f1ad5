#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "ui/lists/ScrollContent.h"

namespace engine {
class Button;
}

class EquipItem;
class JewelItem;
class LocalizeString;
class MaterialItem;
class RuneItem;
class StandardItemSlot;
class UIItemDetail;

// A row of the inventory. It follows the changes of the piece or the material that it shows.
class InventoryItemSlot : public Component {
    DESCRIBED_COMPONENT
public:
    // An empty one leaves the row as it is.
    void Init(Shared<EquipItem> item);
    void Init(Shared<MaterialItem> item);
    void Init(const Shared<RuneItem>& item);
    void Init(const Shared<JewelItem>& item);
    void SetSelected(bool isSelected);  // to be taken apart

    void OnSelectItem();
    void OnItemUse();
    // The pool's detail panel, on the back key. Empty when the pool has none.
    static Ref<UIItemDetail> OpenDetail(const Shared<EquipItem>& item);

    Ref<Button> _eventButton;  // of equipment the whole row, of a material "use"

protected:
    void OnEnable() override;

private:
    void ShowName(const std::string& key, GDE_ItemGradeType grade);
    void ShowUse(bool isOn);
    void notifyChangeItemData(uint64_t itemidx);
    void notifyMaterialItem(GDE_ItemMaterialType type, int32_t count);

    Ref<LocalizeString> _itemName;
    Ref<SceneObject> _selectObj;
    Ref<StandardItemSlot> _standardSlot;

    Ref<UIItemDetail> _uIItemDetail;
    Shared<EquipItem> _item;
    Shared<MaterialItem> _itemmaterial;
};

class ScrollContent_InventoryItem : public ScrollContent<InventoryItemSlot> {
    DESCRIBED_COMPONENT
};
