#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

// The window of one hero.
class HeroInfoWindow : public Component {
    DESCRIBED_COMPONENT
public:
    // Its next opening leads on to the equipment. The window manager then spares the sub-windows.
    inline static Lasting<bool> IsActiveEquipWindow;

    void FocusActor(const Ref<class LobbyActor>& actor);
    void Refresh();  // shows the selected hero again
};
