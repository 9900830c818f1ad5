#pragma once

#include "roster/display/UIItemBase.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class CUIJewelSlot;
class EquipItem;
class JewelItem;
class StandardItemSlot;

// An owned piece of equipment in a list: its icon, its name and its jewel.
class UIEquipItem : public UIItemBase {
    DESCRIBED_COMPONENT
public:
    void SetItem(const Shared<EquipItem>& data, const Shared<JewelItem>& jewel, bool isShowTooltip);
    void SetNewMark();
    void OnSelectItem();  // in the list of what is to be taken apart: takes it out, or in again

    Ref<Image> _itemGrade;
    Ref<SceneObject> _standardObj;        // to copy
    Ref<StandardItemSlot> _standardSlot;  // the copy
    Ref<Text> _itemName;
    Ref<SceneObject> selectMark;
    Ref<CUIJewelSlot> _jewel;
    Shared<EquipItem> _data;

private:
    void ShowIcon(bool isShowTooltip);
};
