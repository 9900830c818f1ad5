#pragma once

#include "core/Game.h"
#include "engine/Component.h"
#include "presentation/UISoundType.h"

// Sounds whenever its object appears: the effects of the rune upgrade carry it.
class RuneEnchantSound : public Component {
    DESCRIBED_COMPONENT
public:
    UISoundType soundType = UISoundType::None;

protected:
    void OnEnable() override;
};
