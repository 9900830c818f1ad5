#pragma once

#include "engine/world/Component.h"

namespace engine {

// Everything below its object shows, and can be hit, only inside its rectangle.
class Mask : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnAttached() override;
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
