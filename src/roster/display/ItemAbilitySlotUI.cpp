/*
 * Writes an ability's localized name and its rounded value into a line, and keeps the sprites that
 * show whether the line is enchanted, chosen or already on the item. SetItemAbilities spreads an
 * item's server record over a group of lines through the first SetAbility, while the second one
 * prepares a line for choosing. That second one also resets the choice, which SetEnchatSlot sets
 * and SetNonSelectImg respects. Names pass through SetName, which picks the colour, and computed
 * item values through GetValueText, which rounds and adds the percent mark.
 */
#include "roster/display/ItemAbilitySlotUI.h"

#include <algorithm>

#include "battle/combat/GameCalculation.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ItemTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/TotalAbility.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItem.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(ItemAbilitySlotUI, Component,
                   FIELDS(abilityType, valueText, button, selectImg, enchantImg, defaultSprite, enchantSprite,
                          noneSelectSrpite, sameAbiliSprite, mainAbilityColor))

static constexpr const char* randomAbilityKey = "ui_smithy_equip_randomoption";

// A null item leaves the line as it was. The enchant marker is switched off here, so
// SetEnchantDetailSlot has to come after this call.
void ItemAbilitySlotUI::SetAbility(const Shared<EquipItem>& item, GDE_AbilityType type, bool is_main,
                                   bool is_primary, int32_t randomAbilIndex, bool isMax) {
    if (!item) return;
    _item = item;
    _abilType = type;
    Helper_UI::SetEnabled(enchantImg, false);
    SetName(EnumText(type), IsMainAbilityType(type));
    // At full expertise the top level stands in for the bonus the item has now, so the same
    // formulas give a preview of its best values.
    const int32_t bonus = isMax ? GameDB::ItemExpertiseMaxLevel : item->GetExpBonus(0);
    // Primary wins over main, and randomAbilIndex counts only when neither flag is set.
    const float value = is_primary ? item->GetPrimaryTotalAbility(bonus)
                        : is_main  ? item->GetMainTotalAbility(bonus)
                                   : item->GetRandomTotalAbility(randomAbilIndex, bonus);
    Helper_UI::Write(valueText, GetValueText(value, type));
}

void ItemAbilitySlotUI::SetAbility(const Shared<EquipItem>& item, GDE_AbilityType type, bool is_primary,
                                   int32_t randomAbilIndex, bool is_Enchant, int16_t abilValue,
                                   bool _is_First) {
    if (!item) return;
    _item = item;
    _abilType = type;
    _isFirst = _is_First;
    _isSelect = false;
    // Lines are reused, so handlers from an earlier use are dropped; a caller adds its own after
    // this call.
    if (button) button->clicked.Clear();
    if (enchantImg) enchantImg->SetSprite(_isFirst ? sameAbiliSprite : defaultSprite);
    Helper_UI::SetActive(selectImg, false);
    SetName(EnumText(type), false);
    const int32_t bonus = item->GetExpBonus(0);
    float value;
    // An offered ability is not on the item yet, so its value is worked out from the type and the
    // rolled abilValue. Otherwise the value comes from the item itself, by index for a random
    // ability.
    if (is_Enchant)
        value = is_primary ? item->GetEnchantPrimaryTotalAbility(type, abilValue, bonus)
                           : item->GetEnchantRandomTotalAbility(type, abilValue, bonus);
    else
        value = is_primary ? item->GetPrimaryTotalAbility(bonus)
                           : item->GetRandomTotalAbility(randomAbilIndex, bonus);
    Helper_UI::Write(valueText, GetValueText(value, type));
}

void ItemAbilitySlotUI::SetEnchantAbilityInfo(GDE_AbilityType type, const std::string& valueRange,
                                              bool isRandom) {
    SetName(isRandom || type == GDE_AbilityType::None ? randomAbilityKey : EnumText(type),
            IsMainAbilityType(type));
    const bool isTold = !isRandom && !valueRange.empty();
    Helper_UI::Write(valueText, !isTold ? "" : IsPercentRateType(type) ? valueRange + "%" : valueRange);
}

void ItemAbilitySlotUI::SetRewardEquipitem() {
    Helper_UI::SetEnabled(enchantImg, false);
    SetName(randomAbilityKey, false);
    // Has to follow SetName, which sets a colour of its own and on its first run remembers the
    // text's colour as the plain one; white set earlier would be remembered instead.
    Helper_UI::SetColor(abilityType, Color::white);
    Helper_UI::Write(valueText, "");
}

// The item must not be null, though it may lack _info; a default record then takes its place and
// the main line is hidden. Random lines beyond the third are not touched.
void ItemAbilitySlotUI::SetItemAbilities(const Shared<EquipItem>& item, const Ref<ItemAbilitySlotUI>& main,
                                         const Ref<ItemAbilitySlotUI>& primary,
                                         const std::vector<Ref<ItemAbilitySlotUI>>& random, bool isMax) {
    const ServerDefItem info = item->_info ? *item->_info : ServerDefItem();
    const auto show = [&](const Ref<ItemAbilitySlotUI>& line, bool has, uint8_t type, int32_t index,
                          bool isEnchanted) {
        Helper_UI::SetActive(line, has);
        if (!line || !has) return;
        // The line's role is found by comparing it with main and primary, so these two must be
        // different components from the random lines.
        line->SetAbility(item, static_cast<GDE_AbilityType>(type), line == main, line == primary, index,
                         isMax);
        if (isEnchanted) line->SetEnchantDetailSlot();
    };
    show(main, item->_info && !item->_script->IsAccessory(), info.mainAbilityType, 0, false);
    // An enchanttype of 1 marks the primary ability and 2 to 4 the random ones: the line with i =
    // 0 is marked at 2, the one with i = 2 at 4. The index 1 passed here goes unused, as a primary
    // value needs none.
    show(primary, info.primaryAbilityType != 0, info.primaryAbilityType, 1, info.enchanttype == 1);
    const uint8_t types[] = {info.randomAbilityType1, info.randomAbilityType2, info.randomAbilityType3};
    for (size_t i = 0; i < std::min(random.size(), std::size(types)); ++i)
        show(random[i], i < info.randomAbilityCount, types[i], static_cast<int32_t>(i),
             info.enchanttype == i + 2);
}

void ItemAbilitySlotUI::SetJewelAbilities(const std::vector<Ref<ItemAbilitySlotUI>>& lines,
                                          const GDS_ItemJewel& jewel) {
    const Ability abilities[] = {{jewel.WeaponAbilityType, jewel.WeaponAbilityValue},
                                 {jewel.ArmorAbilityType, jewel.ArmorAbilityValue},
                                 {jewel.AccessoryAbilityType, jewel.AccessoryAbilityValue}};
    // A null line is skipped but keeps its place, so the weapon, armour and accessory values stay
    // at positions 0, 1 and 2.
    for (size_t i = 0; i < std::min(lines.size(), std::size(abilities)); ++i)
        if (lines[i])
            lines[i]->SetEnchantAbilityInfo(abilities[i].eAbilType, FormatFloat(abilities[i].fAbilValue, "G"),
                                            false);
}

void ItemAbilitySlotUI::SetName(const std::string& key, bool isMainColor) {
    const Ref<Text> text = LocalizeString::TextOf(abilityType);
    if (!text) return;
    // Taken once, before the first recolouring, so that a line that showed a main ability can
    // return to the colour it had in the scene.
    if (!_plainColor) _plainColor = text->GetColor();
    text->SetColor(isMainColor ? Color(mainAbilityColor) : *_plainColor);
    abilityType->SetLocaleKey(key);
}

// ---- Choosing ----

void ItemAbilitySlotUI::SetEnchantDetailSlot() { Helper_UI::SetEnabled(enchantImg, true); }

void ItemAbilitySlotUI::SetEnchatSlot() {
    // The ability the item already has cannot be chosen.
    if (_isFirst) return;
    if (enchantImg) enchantImg->SetSprite(enchantSprite);
    Helper_UI::SetActive(selectImg, true);
    _isSelect = true;
}

// Changes just the lines that are not chosen; the chosen one keeps enchantSprite until SetAbility
// resets it for another round.
void ItemAbilitySlotUI::SetNonSelectImg(bool isSelect) {
    if (!_isSelect && enchantImg) enchantImg->SetSprite(isSelect ? noneSelectSrpite : defaultSprite);
}

// ---- Values ----

float ItemAbilitySlotUI::GetAbliValue(float value, GDE_AbilityType type) {
    return GameCalculation::GetRoundedFloat(value, TotalAbility::GetMidPoint(type));
}

// Up to three decimals are shown and trailing zeros dropped: a rounded 12.5 gives "12.5%" for a
// listed rate and "12.5" for other types.
std::string ItemAbilitySlotUI::GetValueText(float value, GDE_AbilityType type) {
    return FormatText(IsPercentRateType(type) ? "{0:0.###}%" : "{0:0.###}", GetAbliValue(value, type));
}

// A type that is not listed prints as a plain number, so a new percentage type has to be added
// here.
bool ItemAbilitySlotUI::IsPercentRateType(GDE_AbilityType type) {
    using enum GDE_AbilityType;
    constexpr GDE_AbilityType percents[] = {RatioCritRate,
                                            RatioCritDmg,
                                            RatioHaste,
                                            RatioTenacityReduction,
                                            RatioCooltimeReduction,
                                            RatioResourceReduction,
                                            RatioDmg,
                                            RatioTenacityReductionMinus,
                                            RatioCooltimeReductionMinus,
                                            RatioResourceReductionMinus};
    return std::ranges::count(percents, type) > 0;
}

// Relies on the order of the enum: whatever is declared from AddStr to AddInt counts as main.
bool ItemAbilitySlotUI::IsMainAbilityType(GDE_AbilityType type) {
    return type >= GDE_AbilityType::AddStr && type <= GDE_AbilityType::AddInt;
}
