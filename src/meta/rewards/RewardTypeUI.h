#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class SpriteList;

// A reward that is no item, as a picture and an amount; and how such rewards are called.
class RewardTypeUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(GDE_RewardType type, int32_t value);  // an amount below 0 is hidden
    void SetTooltip(GDE_RewardType type);
    void Clear();

    // Text keys; "type_none : " and the name of the type for those that are items.
    static std::string GetRewardTooltipKey(GDE_RewardType type);
    static std::string GetRewardNameKey(GDE_RewardType type);

    Ref<Image> rewardTypeImage;
    Ref<Text> rewardText;
    Ref<SpriteList> rewardTypeSpriteList;  // by reward type
};
