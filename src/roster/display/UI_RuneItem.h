#pragma once

#include "data/tables/DataRef.h"
#include "roster/display/UIItemBase.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class RuneItem;
class UIAssetIcon;
struct GDS_ItemRune;

// A rune in a list, with its level and its marks.
class UI_RuneItem : public UIItemBase {
    DESCRIBED_COMPONENT
public:
    void SetItem(const Shared<RuneItem>& data, bool showNewMark);
    void SetItem(const DataRef<GDS_ItemRune>& script);  // one that the player lacks: grey
    void SetGrayUI(bool on);
    void SelectMark(bool on);

    Ref<UIAssetIcon> _itemImage;
    Ref<Text> _levelTxt;
    Ref<SceneObject> _selectedMark;
    Ref<SceneObject> _markNew;
    Ref<SceneObject> _EquipMark;
    Ref<SceneObject> _MaxMark;
    Ref<SceneObject> _rateZeroMark;  // an upgrade cannot succeed
    Ref<SceneObject> _levelMark;
    Ref<Button> _btn;
    Shared<RuneItem> _data;

private:
    void ShowIcon(const GDS_ItemRune& script, bool isGray);
};
