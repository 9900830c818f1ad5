#pragma once

#include <string>

#include "data/tables/DesignEnums.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class RowLayout;
}

class ActorData;
class EquipItem;
class UIAssetIcon;
class UIItemDetail;

// A new piece beside the one that a hero wears in its place, to put it on at once. The upgrade mark of a reward
// opens it, and leaves pieces and hero with EquipItemMgr.
class SubWindow_CompareItem : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OpenRewardItem(const Shared<EquipItem>& item, const Shared<ActorData>& selectedData,
                        bool ShowEquipBtn, bool showUnEquipBtn, bool isSlotChange, GDE_ItemSlotType slot);
    void OnSelectEquipSlotItem(const Shared<EquipItem>& item, bool isforge, bool showUnEquip,
                               GDE_ItemSlotType slottype);
    void OnComapreItme(bool ShowEquipBtn, bool showUnEquipBtn);  // fills both panels
    static std::string GetPortrait(GDE_ActorClassType classType);

    Ref<UIItemDetail> _rewardItem;
    Ref<UIItemDetail> _equipItem;

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::compareItem; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    Ref<RowLayout> _layoutGroup;  // sets the panels side by side
    Ref<UIAssetIcon> _actorImg;

    bool _isCompare = false;
    Shared<EquipItem> _compareEquipItem;
    Shared<EquipItem> _rewardEquipItem;
    Shared<ActorData> _compareActor;
    GDE_ItemSlotType slotType{};
};
