#pragma once

#include <optional>
#include <vector>

#include "engine/math/Bounds.h"
#include "engine/world/Component.h"

namespace engine {

// A box around an object that rays can hit. It turns and scales with the object.
class BoxCollider final : public Component {
    DESCRIBED_COMPONENT
public:
    Vector3 center;
    Vector3 size = Vector3::one;
    bool isTrigger = false;  // rays hit triggers too

    // The smallest box along the world's axes that holds it.
    Bounds GetWorldBounds() const;
    // False when a side of either box lies between the two.
    bool Overlaps(const BoxCollider& other) const;

    struct Hit {
        float distance;
        Vector3 normal;
    };
    // Where the ray enters the box; nothing from inside.
    std::optional<Hit> HitBy(const Ray& ray) const;

    // All that are active and enabled, in the order in which they became so.
    static const std::vector<Ref<BoxCollider>>& AllActive();

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
