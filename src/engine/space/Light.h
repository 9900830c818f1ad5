#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {

DESCRIBED_ENUM(LightKind, uint8_t, Directional, Point, Spot)

// Shines along its object's forward direction, or all round for a point light.
class Light final : public Component {
    DESCRIBED_COMPONENT
public:
    LightKind kind = LightKind::Directional;
    Color color = Color::white;
    float intensity = 1;
    float range = 10;      // of point and spot lights
    float spotAngle = 30;  // the whole cone, in degrees
    bool castsShadows = false;
    int32_t layerMask = -1;

    // All that are active and enabled, in the order in which they became so.
    static const std::vector<Ref<Light>>& AllActive();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
