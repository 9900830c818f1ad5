#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

namespace engine {
class Toggle;
}

class ItemAbilitySlotUI;
class LocalizeString;
class SmithyCraftJewelSlot;
class SmithyCraftRecipeSlot;
class SmithyMenuSlot;
struct GDS_ItemJewel;

// The body of the smithy's jewel tab and of its material tab: the recipes of that kind beside the panel that
// makes them. The cells exist while the tab is open.
class SmithyCraftJewelWindow : public Component {
    DESCRIBED_COMPONENT
public:
    // The colour on show; other screens may choose it before they open the smithy.
    inline static Lasting<GDE_ItemJewelType> _jewelType{GDE_ItemJewelType::Ruby};
    static void ResetJewelTap() { *_jewelType = GDE_ItemJewelType::Ruby; }

    void OpenWindow(GDE_ItemCraftType type);
    void CloseWindow();

    void SetJewelList(GDE_ItemJewelType type);  // empties the panel, too
    void OnFilterEnableRecipe();
    void RefreshData();  // what the player has, or may make, has changed
    void SetJewelAbility(const DataRef<GDS_ItemJewel>& script);

private:
    using Cells = std::vector<Ref<SmithyCraftRecipeSlot>>;

    void Init(GDE_ItemCraftType type);
    void Release(GDE_ItemCraftType type);
    void SetJewelTab();
    void FilterRecipe();
    bool IsJewels() const { return _crafttype == GDE_ItemCraftType::Jewel; }
    Cells& CellsOf(GDE_ItemCraftType type);

    Ref<LocalizeString> _title;
    Ref<SmithyCraftJewelSlot> _craftSynthesisSlot;
    Ref<SmithyCraftRecipeSlot> tempSlot;
    Ref<SceneObject> _craftJewelTab, _craftMaterialTab;
    Ref<SceneObject> _craftJewelParent, _craftMaterialParent;
    Ref<Toggle> _ableCraftJewel, _ableCraftMaterial;  // only what can be made now
    Ref<SceneObject> _emptyNote;
    std::vector<Ref<SmithyMenuSlot>> jewelTabList;
    Ref<SceneObject> jewelAbilityObj;
    Ref<SceneObject> jewelAbilityEmptyObj;
    std::vector<Ref<ItemAbilitySlotUI>> _jewelAbilityList;  // in a weapon, in armour, in jewellery

    GDE_ItemCraftType _crafttype{};
    Cells _jewelRecipeList, _materialRecipeList;
};
