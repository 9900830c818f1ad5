#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "presentation/sound/UISoundType.h"

// Sounds whenever its object appears.
class RuneEnchantSound : public Component {
    DESCRIBED_COMPONENT
public:
    UISoundType soundType = UISoundType::None;

protected:
    void OnEnable() override;
};
