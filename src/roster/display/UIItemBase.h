#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Base of the rows of item lists.
class UIItemBase : public Component {
    DESCRIBED_COMPONENT
};

// A place for a consumable that stays empty.
class ConsumeItemSlot : public Component {
    DESCRIBED_COMPONENT
};
