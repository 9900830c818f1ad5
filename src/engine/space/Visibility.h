#pragma once

#include <array>

#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"
#include "engine/world/Component.h"

namespace engine {

class Camera;
class Renderer;

// What a camera, or a light that throws shadows, can see.
class ViewVolume {
public:
    explicit ViewVolume(const Matrix4& toClip, int32_t layerMask = -1);
    explicit ViewVolume(const Camera& camera);

    bool ShowsLayerOf(const Component& component) const;
    // May answer true for a box just outside of a corner.
    bool Touches(const Bounds& bounds) const;

private:
    struct Side {
        Vector3 inwards;
        float offset;
    };

    std::array<Side, 6> sides;
    int32_t layerMask;
};

// A component that hears when the renderer on its own object comes into the view of any camera, and when it
// has left them all: once a frame before the drawing, with or without a screen, and also while the component
// is disabled. It begins as invisible, and never hears anything on an object without a renderer.
class VisibilityListener : public Component {
    DESCRIBED_COMPONENT
protected:
    VisibilityListener() = default;
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}

private:
    void OnAttached() final;
    static void TellAll();

    static const bool isInFrame;
    bool isVisible = false;
};

}  // namespace engine
