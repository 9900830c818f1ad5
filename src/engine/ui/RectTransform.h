#pragma once

#include <array>
#include <optional>

#include "engine/Transform.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"

namespace engine {

class Camera;
class Canvas;
class Graphic;
class LayoutGroup;
class SizeFitter;

// The placement of everything inside a canvas: a rectangle held by anchors in its parent's one. Anchors are
// parts of the parent's width and height; where the two anchors of an axis differ, the rectangle stretches with
// the parent. Values are computed when they are read, layouts included: what is read right after a write is
// right, also in a create hook and while hidden.
class RectTransform final : public Transform {
    DESCRIBED_COMPONENT
public:
    Vector2 GetAnchorMin() const;
    Vector2 GetAnchorMax() const;
    Vector2 GetPivot() const { return pivot; }
    void SetAnchorMin(Vector2 value);
    void SetAnchorMax(Vector2 value);
    void SetPivot(Vector2 value);

    // From the anchors' point (between them by the pivot) to the pivot.
    Vector2 GetAnchoredPosition() const;
    void SetAnchoredPosition(Vector2 value);
    Vector3 GetAnchoredPosition3D() const;
    void SetAnchoredPosition3D(const Vector3& value);

    // The size beyond the distance of the anchors.
    Vector2 GetSizeDelta() const;
    void SetSizeDelta(Vector2 value);
    // From the anchors to the rectangle's lower left and upper right corner.
    Vector2 GetOffsetMin() const;
    Vector2 GetOffsetMax() const;
    void SetOffsetMin(Vector2 value);
    void SetOffsetMax(Vector2 value);

    // In its own coordinates: the pivot is at (0, 0).
    Rect GetRect() const;
    Vector2 GetSize() const;
    float GetWidth() const { return GetSize().x; }
    float GetHeight() const { return GetSize().y; }
    // Keep the anchors.
    void SetSize(Vector2 value);
    void SetWidth(float value);
    void SetHeight(float value);

    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> GetWorldCorners() const;

    // Where a screen point meets the rectangle's plane, in its own coordinates. Without a camera the canvas lies
    // on the screen itself. Nothing when the ray misses the plane.
    std::optional<Vector2> ScreenToLocal(Vector2 screenPoint, const Ref<Camera>& camera) const;
    bool ContainsScreenPoint(Vector2 screenPoint, const Ref<Camera>& camera) const;

    RectTransform* GetParentRect() const;  // nullptr for a root and below a plain transform

private:
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition;
    Vector2 sizeDelta{100, 100};
};

}  // namespace engine
