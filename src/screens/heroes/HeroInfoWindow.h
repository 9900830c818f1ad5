#pragma once

#include "core/Game.h"
#include "engine/Component.h"

// The window of one hero.
class HeroInfoWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void Refresh(); // shows the selected hero again
};
