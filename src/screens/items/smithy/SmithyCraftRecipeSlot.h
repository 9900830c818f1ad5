#pragma once

#include <string>

#include "data/tables/DesignEnums.h"
#include "screens/items/smithy/SmithyCraftSlot.h"

class SmithyCraftEquipSlot;
class SmithyCraftJewelSlot;
struct GDS_ItemJewel;

// One recipe in a list: of a jewel or a material, or of equipment. A tap hands it to the panel that makes it.
class SmithyCraftRecipeSlot : public SmithyCraftSlot {
    DESCRIBED_COMPONENT
public:
    // ---- Jewels and materials ----

    void InitSynthesisSlot(DataRef<GDS_ItemCraftMaterial> script,
                           const Ref<SmithyCraftJewelSlot>& craftSynthesisSlot);
    void OnSynthesiRecipe(const DataRef<GDS_ItemCraftMaterial>& script,
                          const Ref<SmithyCraftJewelSlot>& craftSynthesisSlot);

    // ---- Equipment. No screen lists these: the queue takes the recipe of the account's level. ----

    void InitRecipeSlot(DataRef<GDS_ItemCraft> script, uint8_t craftSlot,
                        const Ref<SmithyCraftEquipSlot>& craftEquipSlot);
    void OnCraftRecipe(const DataRef<GDS_ItemCraft>& script, uint8_t craftSlot,
                       const Ref<SmithyCraftEquipSlot>& craftEquipSlot);

    // Tells the level that it needs. `recipeName` is a text key.
    void OnUnLockRecipe(int32_t reqLv, const std::string& recipeName);

    bool _isAbleCraft = true;
    DataRef<GDS_ItemJewel> _jewelScript;  // of the jewel that goes in
    GDE_ItemJewelType _jewelType{};
    Ref<SmithyCraftEquipSlot> _curSlot;

private:
    bool CheckReqLeve(int32_t reqLv);

    Ref<Image> _lockBg;
    Ref<Sprite> normalSprite, lockSprite, notenoughSprite;
    Ref<Image> recipeImg;
    Ref<LocalizeString> _itemLv;
};
