#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "ui/windows/WindowType.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
class Toggle;
}  // namespace engine

class ActorData;
class CUIJewelSlot;
class CUISetItemInfo;
class EquipActorsInfo;
class EquipItem;
class GrayUI;
class HeroInfoWindow_Item;
class ItemAbilitySlotUI;
class LocalizeString;
class SubWindow_CompareItem;
class UIEquipItem;
class UIInvenJewel;
struct ReplyOutcome;

// One owned piece of equipment in full, with all that can be done to it. The hero's equipment tab and the
// comparison window each host two of them: the detail panel for a candidate, which says how the hero's ratings
// would change, and the equipped panel for what he wears in its place. The inventory takes a single one from
// the pool (ResourceMgr::LoadItemDetail).
class UIItemDetail : public Component {
    DESCRIBED_COMPONENT
public:
    // ---- With a host ----

    void onprocessOpen(const Ref<HeroInfoWindow_Item>& herowin);  // shows it; an empty tab changes no host
    void SetItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showEquipBtn,
                 bool showUnEquipBtn, bool showForge, bool IsSetEffect, GDE_ItemSlotType slotType,
                 bool isMaxToggleOn);
    void Realse();  // empties and hides it

    // ---- From the pool ----

    // `actor` wears the item, or is empty.
    void SetItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showForge,
                 bool IsSetEffect);
    // Gives it back, and takes itself off the back key. It also goes when a main window opens or closes.
    void UnloadItem();

    // ---- What it shows ----

    const Shared<EquipItem>& GetItem() const { return _itemData; }
    void RefreshItemInfo();
    void OnRefreshItem(uint64_t itemidx);
    void SetGradeColor(GDE_ItemGradeType type);
    void SetItemAbility(bool isMax);  // isMax: as at full expertise
    void ItemExpertise(bool isMax);
    void SetLegendaryItemSkillInfo();
    void SetLockState();
    void InitJewelSocket(const Shared<EquipItem>& item);
    void ReleaseJewelSocket() {}  // for scenes: the one line that shows all sockets needs no release
    void ShowJewelGroup(bool active);

    // ---- Comparing ----

    // Writes into the host's detail panel. Either piece can count as at full expertise.
    void SetCombatValue(bool withJewels, bool isMaxEquip, bool isMaxDetail);
    void OnToggleItemMaxLevel();
    void OnCompareItemMaxLevel();
    void OnIgnoreJewel();
    void ActiveCompareObject(bool isActive);
    void SetRingSlotChange(const Shared<EquipItem>& selectedItem);  // offers the other finger for that ring
    void OnRingSlotChange();

    // ---- Buttons ----

    void OnClickEquip();
    void OnClickUnEquip();
    void OnLockEquipItem();
    void OpenForgeMenu();
    void CloseForgeMenu();
    void OnEnchantWindow();
    void OnReinForce();
    void OnSocketing();
    void OnClickJewelInven(Ref<CUIJewelSlot> slot);
    void CloseJewelInven();
    void OnClickDiassemble();

    Ref<HeroInfoWindow_Item> _heroInfoWindowItem;
    Ref<SubWindow_CompareItem> _compareWindow;
    Ref<EquipActorsInfo> equipActors;
    Ref<UIInvenJewel> _jewelInven;
    Ref<SceneObject> forgeObj;
    Ref<Toggle> MaxLevelToggle;
    GDE_ItemSlotType _slotType{};

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // False without an item.
    bool ShowItem(const Shared<ActorData>& actor, const Shared<EquipItem>& item, bool showForge,
                  bool IsSetEffect);
    void ShowChangingParts();
    void ShowWearer(const Shared<ActorData>& wearer);
    void ResetToggles(bool isMaxToggleOn);
    bool OffersEquip(bool showEquipBtn, const Shared<ActorData>& wearer) const;

    // The two panels of the host; empty without one.
    Ref<UIItemDetail> DetailPanel() const;
    Ref<UIItemDetail> EquippedPanel() const;
    static bool ShowsMax(const Ref<UIItemDetail>& panel);
    void ApplyToggles();
    void OfferCompareOptions(const Shared<EquipItem>& worn, const EquipItem& candidate);

    void SendEquip(uint64_t itemSerial);
    void RecvPacket(const ReplyOutcome& reply);
    void RecvLockPacket(const ReplyOutcome& reply);
    void OnChangedWindow(WindowType);

    Ref<UIEquipItem> _UIEquipItem;
    Ref<Image> _gradeBg;
    Ref<Image> _gradeLineBg;
    Ref<LocalizeString> _Title;
    Ref<LocalizeString> _grade;
    Ref<Text> _level;
    Ref<Image> _expGauge;
    Ref<Text> _expValue;
    Ref<ItemAbilitySlotUI> _mainSlot;
    Ref<ItemAbilitySlotUI> _primarySlot;
    std::vector<Ref<ItemAbilitySlotUI>> _AbilityList;
    Ref<LocalizeString> _description;
    Ref<CUISetItemInfo> _setItemInfo;
    Ref<SceneObject> legendaryItemInfo;
    Ref<LocalizeString> itemSkillName;
    Ref<LocalizeString> itemSkillDesc;
    Ref<SceneObject> _equipInfo;
    Ref<LocalizeString> _equipActorinfo;

    Ref<SceneObject> jewelGroup;
    Ref<CUIJewelSlot> _TempJewel;

    Ref<Button> _BtnEquip;
    Ref<Button> _BtnUnEquip;
    Ref<Button> closeEvent;
    Ref<Button> ringSlotChange;
    Ref<Button> forgeToggle;
    Ref<SceneObject> forgeMenu;
    Ref<GrayUI> enchantImg;
    Ref<GrayUI> reinforceImg;
    Ref<GrayUI> socketImg;
    Ref<GrayUI> equipJewelImg;
    Ref<Image> lockImg;
    Ref<Sprite> lockSprite;
    Ref<Sprite> unlocksprite;

    Ref<Text> _compareCombatDmg;
    Ref<Text> _compareCombatArmor;
    Ref<Image> compareDmgStatImg;
    Ref<Image> compareArmorStatImg;
    Ref<Sprite> upSprite;
    Ref<Sprite> downSprite;
    Ref<SceneObject> compareObj;
    Ref<Toggle> CompareMaxLevelToggle;
    Ref<SceneObject> jewelToggleObj;
    Ref<Toggle> JewelToggle;
    Ref<SceneObject> maxLevelObj;

    Shared<EquipItem> _itemData;
    Shared<ActorData> _actor;
    bool IsinvenItem = false;  // it came from the pool
    bool isEquip = false;      // somebody wears the item
    bool isLock = false;
    bool isMaxLevel = false;  // both pieces are compared at full expertise
    bool isJewel = true;      // and with their jewels
};
