#pragma once

#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class RowLayout;
class Sprite;
}  // namespace engine

class ActorData;
class EquipItem;
class HelpTooltip;
class HeroInfoEquipSlots;
class UIInven;
class UIInvenEquipItem;
class UIItemDetail;
struct ReplyOutcome;

// The equipment tab of the hero window: what the selected hero wears in his current preset, what he could wear,
// and two panels to compare them. Every change is made by the server and comes back as
// ActorData::eventChangeEquipItem.
class HeroInfoWindow_Item : public SubWindow {
    DESCRIBED_COMPONENT
public:
    const Ref<UIInven>& inven() const { return _inven; }

    void Refresh(bool resetInven);  // for whoever is selected now; resetInven: the list goes back to its top
    void notifyRefresh() { Refresh(true); }
    void RefreshEquipSlot(bool resetInven);
    void RefreshEquipInven();
    void OnChangeEquipItem(Shared<ActorData> actor, int32_t presetSlot, uint64_t equipItemID,
                           uint64_t unequipItemID);

    // ---- What a piece would change ----

    void SetCombatValue();  // reads the hero's ratings as they are
    // Into _compareCombatDmg and _compareCombatArmor.
    void SetCompareStatus(const Shared<EquipItem>& item, bool isSlotChange, GDE_ItemSlotType slotType,
                          bool isMax);

    // ---- The panels ----

    void OnSelectEquipSlotItem(const Shared<EquipItem>& item, bool isforge, bool showUnEquip,
                               GDE_ItemSlotType slottype);
    void OnSelectInvenItem(const Ref<UIInvenEquipItem>& uiItem, bool ShowEquipBtn, bool showUnEquipBtn);
    void openDetailWindow(const Shared<EquipItem>& item, const Shared<ActorData>& hero, bool ShowEquipBtn,
                          bool showUnEquipBtn, bool isSlotChange, GDE_ItemSlotType slotType);
    void closeDetailWindow();

    // ---- The helmet ----

    void SetShowHelmet();
    void OnShowHelmet();

    Shared<ActorData> selectedData;
    Ref<HeroInfoEquipSlots> _equipSlots;
    Ref<UIInven> _inven;
    Ref<UIItemDetail> _detailWindow;        // for a piece of the list
    Ref<UIItemDetail> _equip_datailWindow;  // for the worn one
    Ref<SceneObject> itemDetailObj;         // holds both
    float _compareCombatDmg = 0;            // in percent
    float _compareCombatArmor = 0;

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::ItemEquipInven; }
    WindowType GetParentType() const override { return WindowType::actorInfo; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void ShowPanels();
    void RecvPacket(const ReplyOutcome& reply);

    Ref<RowLayout> _layoutGroup;  // sets the panels side by side
    Ref<SceneObject> _datailItemBg;
    Ref<Image> showHelmetImg;
    Ref<Sprite> showSprite;
    Ref<Sprite> disableSprite;
    std::vector<Ref<HelpTooltip>> _helpList;

    float _curCombatDmg = 0;
    float _curCombatArmor = 0;
    bool isHelmetShow = true;
};
