#pragma once

#include <array>
#include <vector>

#include "screens/items/smithy/SmithyCraftSlot.h"

class HelpTooltip;
class SmithyCraftEquipMaterial;
class SmithyCraftEquipWindow;
class SmithyCraftRewardWindow;
class StandardItemSlot;
struct ReplyOutcome;

// The craft panel: a recipe for equipment with its three main materials, among which the player shifts the weight
// before the craft goes into a slot of the queue. The server decides what comes of it.
class SmithyCraftEquipSlot : public SmithyCraftSlot {
    DESCRIBED_COMPONENT
public:
    using Percentages = std::array<int32_t, 3>;
    // One step more of the material at `index`, at the cost of the two others.
    static Percentages Raised(Percentages shares, size_t index);

    void Open(const DataRef<GDS_ItemCraft>& script, uint8_t craftslot);
    void SetCraftInfo(DataRef<GDS_ItemCraft> script);  // with even weights
    void RefreshInventory() { SetCraftInfo(_script); }

    void OnPlus(Ref<SmithyCraftEquipMaterial> material);
    void OnOpenRewardWindw();
    void OnRequestCraft();

    void OnCancel() { closeWindow(); }
    void closeWindow();
    void Release();

private:
    std::array<Ref<SmithyCraftEquipMaterial>, 3> Cells() const {
        return {_material1, _material2, _material3};
    }
    void ShowCraftInfo();  // with the weights that it has
    void ShowRecipeItem();
    bool HasRecipe() const;
    void UpdateNeedMaterialCount();
    void SetRewardList(const DataRef<GDS_ItemCraft>& script);
    static void SetUpDownImage(int32_t value, const Ref<Image>& up, const Ref<Image>& down);
    void LogPercentages() const;
    void RecvPacketStart(const ReplyOutcome& reply);

    Ref<SmithyCraftEquipWindow> _craftEquipWindow;
    Ref<SmithyCraftRewardWindow> _rewardWindow;
    Ref<SmithyCraftEquipMaterial> _material1, _material2, _material3;
    Ref<StandardItemSlot> _itemSlot;  // the recipe item
    Ref<GrayUI> _iconGrayUI;
    Ref<Image> _material1_UpImg, _material2_UpImg, _material3_UpImg;
    Ref<Image> _material1_DownImg, _material2_DownImg, _material3_DownImg;
    Ref<Image> buttonImg;
    Ref<Sprite> enableSprite, disableSrpite;
    std::vector<Ref<HelpTooltip>> _itemCraftHelpList;

    uint8_t _craftslot = 0;
    Percentages _main_material{};
    bool isAbleCraft = false;  // the main materials suffice
};
