#pragma once

#include "core/Game.h"
#include "core/NotBuilt.h"
#include "engine/world/Component.h"

class ActorData;

// The seven pieces that a hero wears.
class HeroInfoEquipSlots : public Component {
public:
    void onprocessOpen(const Shared<ActorData>& /*selectedData*/) { NotBuilt(); }  // with their experience
};
