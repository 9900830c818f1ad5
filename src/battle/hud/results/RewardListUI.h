#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

class RewardGroup;
struct Rewards;

// What the last battle paid, in the reward window: its gold, its equipment experience and a row of icons.
class RewardListUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();
    void InitText();
    void InitRewards(const Shared<Rewards>& rewards);  // reveals them one after the other
    void InitReward();  // from the battle's plain list, into the icons that the row has
    // Shows them anew and at once, after the player has put one of them on.
    void ResetRewards();
    void ResetRewards(const Shared<Rewards>& rewards);
    void Clear();

    static int32_t GetDroppedGold();

private:
    void InitBonus();
    Routine OnProcessStepByStepReward();

    Ref<RewardGroup> RewardslotGroup;
    Ref<Text> goldText, weaponExpText, bonusText;
};
