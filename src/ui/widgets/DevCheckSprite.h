#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// For developers: writes to the log which pictures the interface uses, and how much memory they take.
class DevCheckSprite : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnEnable() override;
};
