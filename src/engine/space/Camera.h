#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Ray.h"
#include "engine/math/Rect.h"
#include "engine/world/Component.h"

namespace engine {

class Texture;

// What a camera clears before it draws.
DESCRIBED_ENUM(CameraClear, uint8_t, Color, Depth, Nothing)

// Draws the layers of its mask along its object's forward direction, to the screen or into a texture. Points
// on the screen are in pixels and viewport points in 0..1, both from the lower left corner; their z is the
// distance in front of the camera in world units.
class Camera final : public Component {
    DESCRIBED_COMPONENT
public:
    bool orthographic = false;
    float fieldOfView = 60;  // from top to bottom, in degrees; kept while orthographic
    // On a screen narrower than 16:9 it shows more above and below instead of less at the sides, as the canvases do.
    bool keepsWidth = false;
    float orthographicSize = 5;  // half the height in world units; kept while not orthographic
    float nearClip = 0.3f;
    float farClip = 1000;
    float depth = 0;         // cameras of lower depth draw first
    int32_t layerMask = -1;  // bit n: layer n is drawn
    CameraClear clear = CameraClear::Color;
    engine::Color background{0.19f, 0.3f, 0.47f, 1};
    // Scenery and figures fade into the background between these two distances; not unless the end is larger.
    float fogStart = 0;
    float fogEnd = 0;
    Rect viewport{0, 0, 1, 1};  // the part of the target it fills
    Ref<Texture> target;        // empty: the screen

    // The first active one whose object has the tag "MainCamera"; empty when there is none.
    static Ref<Camera> GetMain();
    // All that are active and enabled, in the order in which they draw.
    static std::vector<Ref<Camera>> AllActive();

    // Of what it fills, in pixels.
    Rect GetPixelRect() const;
    float GetAspect() const;
    float GetFieldOfView() const;  // with what it shows more

    Vector3 WorldToScreenPoint(const Vector3& world) const;
    Vector3 WorldToViewportPoint(const Vector3& world) const;
    Vector3 ScreenToWorldPoint(const Vector3& screen) const;
    Vector3 ViewportToWorldPoint(const Vector3& viewportPoint) const;
    Vector3 ScreenToViewportPoint(const Vector3& screen) const;
    Vector3 ViewportToScreenPoint(const Vector3& viewportPoint) const;
    // From the near plane through the point.
    Ray ScreenPointToRay(const Vector3& screen) const;
    Ray ViewportPointToRay(const Vector3& viewportPoint) const;

    Matrix4 GetWorldToCamera() const;  // the camera looks along +z; scaling of its object does not count
    Matrix4 GetProjection() const;     // see Matrix4::Perspective

protected:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
