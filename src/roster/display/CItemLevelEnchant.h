#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

// A label that shows an item's level and its enchantment in turns.
class CItemLevelEnchant : public Component {
    DESCRIBED_COMPONENT
public:
    void setLevelAndEnchant(int32_t ilevel, int32_t ienchant);  // without an enchantment only the level

    Ref<Text> _levelAndEnchantText;
    float _showDuration = 2;

protected:
    void OnUpdate() override;
    void OnDisable() override { _alphaGoal = 1; }

private:
    Routine SwitchText();

    float _elapsedTime = 0;
    float _alphaGoal = 1;
    std::string _levelTxt;
    std::string _enchantTxt;
    bool _bShowingLevel = true;
};
