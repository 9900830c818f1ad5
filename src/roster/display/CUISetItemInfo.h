#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class LocalizeString;
struct ProgramItemScript;

// One member of a set, lit while it is worn.
class CUISetItemSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void SetItemSlot(const DataRef<ProgramItemScript>& item, bool isEquip, bool isSetEffect);

    Ref<LocalizeString> setItemName;
    Ref<Image> setEffectImage;
    Ref<Sprite> SetOn;
    Ref<Sprite> SetOff;
    DataRef<ProgramItemScript> _item;
};

// The set that a piece of equipment belongs to: its members, and its bonuses for two and for three of them.
class CUISetItemInfo : public Component {
    DESCRIBED_COMPONENT
public:
    // With `IsSetEffect`, what that hero wears in that preset is lit; 0 is nobody.
    void SetItem(const Shared<EquipItem>& item, uint64_t actorid, int32_t preset, bool IsSetEffect);
    void Release();  // no set

    void OnSetItemInfo() { ShowAreas(true, false); }
    void OnSetItemDescription() { ShowAreas(false, true); }
    void TooltipSetInfo() { ShowAreas(true, true); }

    Ref<SceneObject> _NoSetItemArea;
    Ref<SceneObject> _SetItemArea;
    Ref<SceneObject> _setItemInfoArea;
    Ref<SceneObject> _setItemDescArea;
    std::vector<Ref<CUISetItemSlot>> itemslotList;
    Ref<Text> set2Txt;
    Ref<Text> set3Txt;
    Ref<LocalizeString> _setNameTitle;
    Ref<LocalizeString> _setName_1;
    Ref<LocalizeString> _setItemDesc_1;
    Ref<LocalizeString> _setItemDesc_2;
    Color activeColor;
    Color grayColor;

private:
    void ShowAreas(bool members, bool bonuses);
    // Answers how many are worn.
    int32_t ShowMembers(int32_t setID, uint64_t actorid, int32_t preset, bool isSetEffect);
    void ShowBonuses(int32_t setID, int32_t worn);
};
