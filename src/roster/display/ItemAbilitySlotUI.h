#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color32.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class LocalizeString;
struct GDS_ItemJewel;

// One ability of a piece of equipment as a line of name and value. The smithy lets the player choose among
// such lines for an enchantment.
class ItemAbilitySlotUI : public Component {
    DESCRIBED_COMPONENT
public:
    // What the item has; isMax: at full expertise.
    void SetAbility(const Shared<EquipItem>& item, GDE_AbilityType type, bool is_main, bool is_primary,
                    int32_t randomAbilIndex, bool isMax);
    // A line to choose; is_Enchant: one that is offered, rolled as `abilValue`; _is_First: the one it has now.
    void SetAbility(const Shared<EquipItem>& item, GDE_AbilityType type, bool is_primary,
                    int32_t randomAbilIndex, bool is_Enchant, int16_t abilValue, bool _is_First);
    // What an item may get; of a random one neither name nor value is told.
    void SetEnchantAbilityInfo(GDE_AbilityType type, const std::string& valueRange, bool isRandom);
    void SetRewardEquipitem();  // a random one, without the marker
    // All that an item has, each on its line; the other lines are hidden.
    static void SetItemAbilities(const Shared<EquipItem>& item, const Ref<ItemAbilitySlotUI>& main,
                                 const Ref<ItemAbilitySlotUI>& primary,
                                 const std::vector<Ref<ItemAbilitySlotUI>>& random, bool isMax);
    // What a jewel gives in a weapon, in armour and in jewellery, as far as there are lines.
    static void SetJewelAbilities(const std::vector<Ref<ItemAbilitySlotUI>>& lines,
                                  const GDS_ItemJewel& jewel);

    void SetEnchantDetailSlot();  // marks it as the enchanted one
    void SetEnchatSlot();         // as the chosen one
    void SetNonSelectImg(bool isSelect);

    static float GetAbliValue(float value, GDE_AbilityType type);  // rounded for show
    static std::string GetValueText(float value, GDE_AbilityType type);
    static bool IsPercentRateType(GDE_AbilityType type);
    static bool IsMainAbilityType(GDE_AbilityType type);

    Ref<LocalizeString> abilityType;
    Ref<Text> valueText;
    Ref<Button> button;
    Ref<Image> selectImg;
    Ref<Image> enchantImg;
    Ref<Sprite> defaultSprite;
    Ref<Sprite> enchantSprite;
    Ref<Sprite> noneSelectSrpite;
    Ref<Sprite> sameAbiliSprite;
    Color32 mainAbilityColor{0, 132, 180};

    Shared<EquipItem> _item;
    GDE_AbilityType _abilType{};
    bool _isFirst = false;
    bool _isSelect = false;

private:
    void SetName(const std::string& key, bool isMainColor);

    std::optional<Color> _plainColor;  // as the scene has it
};
