/*
 * Declares the equipment card, whose widgets are bound as fields and may be unset, so the code
 * tests them or goes through Helper_UI. Owned items and rewards share the name, grade, level and
 * primary line but use different main lines. The private methods are steps of SetData and depend
 * on its order, since some read the grade and part type it stores first.
 */
#pragma once

#include <string>
#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/tooltips/TooltipUIBase.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class CUIJewelSlot;
class CUISetItemInfo;
class EquipItem;
class ItemAbilitySlotUI;
class StandardItemSlot;
struct ProgramItemScript;

// The card of a piece of equipment: of an owned one with all it has, of a reward with what it may get.
class TooltipUI_ItemEquip : public TooltipUIBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::ItemEquip; }

    Ref<StandardItemSlot> itemslot;
    Ref<Image> itemGradeBg;
    Ref<Image> gradelineImg;
    Ref<LocalizeString> itemName;
    Ref<LocalizeString> desc;
    Ref<Text> levelText;
    Ref<LocalizeString> itemGrade;
    Ref<CUISetItemInfo> setItemInfo;
    Ref<CUIJewelSlot> JewelInfo;
    Ref<LocalizeString> itemOwner;
    Ref<SceneObject> expBarObj;
    Ref<Image> gaugeBar;
    Ref<Text> expPercent;
    // Main line of a reward, with a range; an owned item uses _mainSlot instead. HideAbilities
    // clears both before either is filled.
    Ref<ItemAbilitySlotUI> _rewardMainSlot;
    Ref<ItemAbilitySlotUI> _mainSlot;
    // Used in both forms; for an accessory shown as a reward it holds the only range.
    Ref<ItemAbilitySlotUI> _primarySlot;
    std::vector<Ref<ItemAbilitySlotUI>> _AbilityList;  // the random ones
    Ref<SceneObject> legendaryItemInfo;
    Ref<LocalizeString> itemSkillName;
    Ref<LocalizeString> itemSkillDesc;

protected:
    void SetData(const Ref<TooltipDataBase>& data) override;

private:
    void SetName(const std::string& key, const std::string& gradeName);
    void SetDesc(const std::string& key);
    void SetGrade(GDE_ItemGradeType grade);
    // `_level` is used only when `item` is null; 0 then hides the label.
    void SetLevel(const Shared<EquipItem>& item, int32_t _level);
    void ItemExpertise(const Shared<EquipItem>& item);
    void ShowPassiveSkill(const ProgramItemScript& row);
    void HideAbilities();

    void ShowOwned(const Shared<EquipItem>& item);
    void SetAbility(const Shared<EquipItem>& item);

    void ShowPreview(const StandardItem& item);
    void SetAbilty(GDE_AbilityType atype, const std::string& valueRange, GDE_AbilityType ptype,
                   const std::string& pValueRange, bool isAccessary);
    // Call after SetAbilty, whose primary line it may hide.
    void SetItemAbiltyActive(int32_t count, bool isPrimary, bool isAccessary);

    // Copied from the script row on each valid fill, for the helpers that do not get the row.
    GDE_ItemGradeType gradetype{};
    GDE_ItemPartsType partsType{};
};
