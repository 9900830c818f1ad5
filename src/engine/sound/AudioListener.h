#pragma once

#include "engine/world/Component.h"

namespace engine {

// Marks where a scene is heard from. All sound is flat, so it only has to exist.
class AudioListener final : public Component {
    DESCRIBED_COMPONENT
};

}  // namespace engine
