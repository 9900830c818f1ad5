#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class SpriteList;

// A reward as a bare icon with one text: an amount, or a hero's name.
class RewardItemSlot : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRewarditem(GDE_RewardType type, int32_t value, int32_t count);  // `value`: the amount, or the id
    void ClearReward();

private:
    Ref<Image> icon;
    Ref<Text> amountText;
    Ref<SpriteList> priceSpriteList;  // by price type
};

// A fixed row of them.
class RewardItemSlotGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRewarditem(GDE_RewardType type, int32_t index, int32_t value, int32_t count);
    void ClearReward();

private:
    std::vector<Ref<RewardItemSlot>> RewardItemSlots;
};
