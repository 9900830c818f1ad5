/*
 * Fills the equipment card from either an owned item or a bare script row. SetData writes what
 * both cases share, hides the ability lines and then branches: ShowOwned reads the real abilities,
 * the set and the jewel from the item, while ShowPreview shows the ranges a reward may roll. The
 * grade and the part type are kept in members because later steps choose by them. The window keeps
 * its size, as Align is not overridden.
 */
#include "ui/tooltips/TooltipUI_ItemEquip.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/display/CUISetItemInfo.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/StandardItem.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/Expertise.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(TooltipUI_ItemEquip, TooltipUIBase,
                   FIELDS(itemslot, itemGradeBg, gradelineImg, itemName, desc, levelText, itemGrade,
                          setItemInfo, JewelInfo, itemOwner, expBarObj, gaugeBar, expPercent, _rewardMainSlot,
                          _mainSlot, _primarySlot, _AbilityList, legendaryItemInfo, itemSkillName,
                          itemSkillDesc))

namespace {

void ShowRange(const Ref<ItemAbilitySlotUI>& line, GDE_AbilityType type, const std::string& range,
               bool isRandom) {
    if (!line) return;
    // The line may have been used with its enchant image on; a range is shown without it.
    Helper_UI::SetEnabled(line->enchantImg, false);
    line->SetEnchantAbilityInfo(type, range, isRandom);
    Helper_UI::SetActive(line, true);
}

}  // namespace

void TooltipUI_ItemEquip::SetData(const Ref<TooltipDataBase>& data) {
    const Shared<StandardItem> item = ItemOf(data);
    // An item without an equipment script makes the window invalid, and Show then does nothing.
    isValidData = item && item->GetEquipItemScript();
    if (!isValidData) return;
    const ProgramItemScript& row = *item->GetEquipItemScript();
    // Null for a reward. This pointer, not the script, decides between the two forms of the card.
    const Shared<EquipItem> owned = item->GetEquipItem();
    // Stored before the calls below: ShowPassiveSkill and SetAbilty read these members instead of
    // taking parameters.
    gradetype = row.ItemGradeType;
    partsType = row.ItemPartsType;
    SetName(row.InName, EnumText(gradetype));
    SetDesc("");
    if (itemslot)
        itemslot->InitRewardItem(GDE_RewardType::ItemEquip, row.ID, item->GetLevel(), 0, item->GetSerialID());
    SetGrade(gradetype);
    ItemExpertise(owned);
    ShowPassiveSkill(row);
    // With level 0, a reward gets its level label switched off.
    SetLevel(owned, 0);
    // Has to come before the branch. ShowOwned skips the abilities of an item without _info, and
    // ShowPreview may return early; in both cases the lines of the last item must not stay
    // visible.
    HideAbilities();
    Helper_UI::SetActive(JewelInfo, owned && owned->IsOpenJewelSocket());
    const Shared<ActorData> wearer = ActorDataMgr::Instance()->FindActor(item->GetOwner());
    Helper_UI::Write(itemOwner, wearer ? wearer->actorLocalizedName() : "");
    if (owned)
        ShowOwned(owned);
    else
        ShowPreview(*item);
}

void TooltipUI_ItemEquip::SetName(const std::string& key, const std::string& gradeName) {
    Helper_UI::SetActive(itemName, !key.empty());
    Helper_UI::Write(itemName, LocalizeMgr::Instance()->GetItemColorLocalizeStr(key, gradeName));
}

void TooltipUI_ItemEquip::SetDesc(const std::string& key) {
    Helper_UI::SetActive(desc, !key.empty());
    Helper_UI::SetKey(desc, key);
}

void TooltipUI_ItemEquip::SetGrade(GDE_ItemGradeType grade) {
    Helper_UI::Write(itemGrade,
                     LocalizeMgr::Instance()->GetItemColorLocalizeStr(EnumText(grade), EnumText(grade)));
    for (const Ref<Image>& image : {itemGradeBg, gradelineImg})
        if (image) image->SetColor(Helper_UI::GetGradeColor(grade));
}

// The item takes precedence and _level counts only without one. Once there is an experience bonus
// the highest reachable level is added: a current level of 12, a base level of 10 and an
// ItemExpertiseMaxLevel of 5 give the level text for 12, then " / 15".
void TooltipUI_ItemEquip::SetLevel(const Shared<EquipItem>& item, int32_t _level) {
    Helper_UI::SetEnabled(levelText, item || _level != 0);
    std::string text = Localized("ui_common_level", {std::to_string(item ? item->CurLevel() : _level)});
    if (item && item->GetExpBonus(0) != 0)
        text = FormatText("{0} / {1}", text, item->baseLevel() + GameDB::ItemExpertiseMaxLevel);
    Helper_UI::Write(levelText, text);
}

void TooltipUI_ItemEquip::ItemExpertise(const Shared<EquipItem>& item) {
    Helper_UI::SetActive(expBarObj, item != nullptr);
    if (!item) return;
    // A fraction that feeds both the bar and the label: 0.5 fills half the bar and reads "50%".
    const float fill = Expertise::Of(*item).fill;
    if (gaugeBar) gaugeBar->SetFill(fill);
    Helper_UI::Write(expPercent, FormatText("{0}%", Math::ToInt(fill * 100)));
}

void TooltipUI_ItemEquip::ShowPassiveSkill(const ProgramItemScript& row) {
    // The grade is tested before the lookup, so an item of another grade gets no passive block
    // even if its row names a skill.
    const DataRef<ProgramSkillScript> skill = gradetype == GDE_ItemGradeType::Legendary
                                                  ? GameDB::Instance()->FindSkill(row.PassiveSkillID)
                                                  : nullptr;
    Helper_UI::SetActive(legendaryItemInfo, skill != nullptr);
    if (!skill) return;
    Helper_UI::SetKey(itemSkillName, "ui_equip_passive");
    Helper_UI::Write(itemSkillDesc, ActorSkillData::GetSkillDesc(skill));
}

void TooltipUI_ItemEquip::HideAbilities() {
    for (const Ref<ItemAbilitySlotUI>& line : {_rewardMainSlot, _mainSlot, _primarySlot})
        Helper_UI::SetActive(line, false);
    for (const Ref<ItemAbilitySlotUI>& line : _AbilityList) Helper_UI::SetActive(line, false);
}

// ---- An owned item ----

void TooltipUI_ItemEquip::ShowOwned(const Shared<EquipItem>& item) {
    if (item->_info) SetAbility(item);
    if (setItemInfo) {
        setItemInfo->SetItem(item, 0, 0, false);
        setItemInfo->TooltipSetInfo();
    }
    // Runs even when the socket is not open; SetData has already hidden JewelInfo in that case.
    if (JewelInfo) JewelInfo->SetJewel(item->GetEquipJewel(1), item, nullptr);
}

void TooltipUI_ItemEquip::SetAbility(const Shared<EquipItem>& item) {
    ItemAbilitySlotUI::SetItemAbilities(item, _mainSlot, _primarySlot, _AbilityList, false);
}

// ---- A reward ----

void TooltipUI_ItemEquip::ShowPreview(const StandardItem& item) {
    // A reward shows no set information, so whatever the last owned item put there is released,
    // even if the preview fails below.
    if (setItemInfo) setItemInfo->Release();
    StandardItem::EquipPreview preview;
    if (!item.GetEquipitemInfo(preview)) return;
    SetAbilty(preview.abilityType, preview.randomRange, preview.primaryAbilityType,
              preview.primaryRandomRange, preview.isAccessory);
    // Must follow SetAbilty, which switches the primary line on; this call may switch it off
    // again.
    SetItemAbiltyActive(preview.abilityCount, preview.isPrimary, preview.isAccessory);
}

void TooltipUI_ItemEquip::SetAbilty(GDE_AbilityType atype, const std::string& valueRange,
                                    GDE_AbilityType ptype, const std::string& pValueRange, bool isAccessary) {
    // An accessory has a single line: its range goes to the primary slot without an ability type,
    // and the main line stays hidden.
    if (isAccessary) return ShowRange(_primarySlot, GDE_AbilityType::None, valueRange, true);
    if (atype == GDE_AbilityType::None && valueRange.empty()) return;
    const bool isArmor = partsType != GDE_ItemPartsType::Weapon;
    // Decides which lines are marked random. Weapons and set armor have both fixed, legendary
    // armor has a fixed main and a random primary, and armor of the other grades has both random.
    const bool isPrimaryRandom = isArmor && gradetype != GDE_ItemGradeType::Set;
    ShowRange(_rewardMainSlot, atype, valueRange,
              isPrimaryRandom && gradetype != GDE_ItemGradeType::Legendary);
    ShowRange(_primarySlot, ptype, pValueRange, isPrimaryRandom);
}

void TooltipUI_ItemEquip::SetItemAbiltyActive(int32_t count, bool isPrimary, bool isAccessary) {
    for (const Ref<ItemAbilitySlotUI>& line : _AbilityList) {
        if (line) line->SetRewardEquipitem();
        // Counts down along the list: with a count of 2 and four lines, the first two are on and
        // the rest off. A null entry still uses up one of the count.
        Helper_UI::SetActive(line, count-- > 0);
    }
    // Left alone for an accessory, whose range SetAbilty has put in this very slot.
    if (!isAccessary) Helper_UI::SetActive(_primarySlot, isPrimary);
}
