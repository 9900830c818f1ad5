#pragma once

#include <array>
#include <optional>

#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"
#include "engine/world/Transform.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
class LayoutGroup;
class Mask;
class SizeFitter;

// The placement of everything inside a canvas: a rectangle held by anchors in its parent's one. Anchors are
// parts of the parent's width and height; where the two anchors of an axis differ, the rectangle stretches
// with the parent. Sizes are computed when they are read, layouts included: what is read right after a write
// is right, also in a create hook and while hidden.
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
    void SetWidth(float value) { SetSize({value, GetSize().y}); }
    void SetHeight(float value) { SetSize({GetSize().x, value}); }

    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> GetWorldCorners() const;

    // The upright rectangle of the screen that it fills. Without a camera the canvas lies on the screen itself.
    Rect GetAreaOnScreen(const Ref<Camera>& camera) const;
    // Where a screen point meets the rectangle's plane, in its own coordinates. Nothing when the ray misses
    // the plane.
    std::optional<Vector2> ScreenToLocal(Vector2 screenPoint, const Ref<Camera>& camera) const;
    bool ContainsScreenPoint(Vector2 screenPoint, const Ref<Camera>& camera) const;

    RectTransform* GetParentRect() const;  // nullptr for a root and below a plain transform

    // ---- For the interface's own components ----

    // Those on the same object; they make themselves known when they are attached.
    struct Parts {
        Ref<Canvas> canvas;
        Ref<CanvasGroup> group;
        Ref<Graphic> graphic;
        Ref<Mask> mask;
        Ref<LayoutGroup> layout;
        Ref<SizeFitter> fitter;
    };
    Parts parts;
    static RectTransform* Of(const Component& component);  // nullptr on a plain transform

    // What this rectangle holds wants another size or place: layouts here and above work again.
    void MarkForLayout();
    // Something in the canvas looks different.
    void MarkForDrawing();
    Canvas* FindDrawingCanvas() const;  // the nearest with an order of its own, else the outermost
    // A layout takes the anchors away: a part of its own size could not decide about that size.
    void LoseAnchors();
    // Where a layout puts it: the distance of its upper left corner from the parent's one.
    void Place(Vector2 corner, Vector2 size);
    // The size that its content asks for; below 0 when there is none that asks.
    float GetWantedWidth() const;
    float GetWantedHeight(float width) const;
    // Brings up to date what layouts decide about this rectangle.
    void Arrange() const;
    // Calls the hooks of all rectangles whose size changed since the last time.
    static void TellResized();

protected:
    void OnAttached() override;
    void OnParentChanged() override;
    void OnChildrenChanged() override;
    void OnMoved() override;
    Vector3 CurrentLocalPosition() const override;
    void StoreLocalPosition(const Vector3& value) override;

private:
    Vector2 AnchorPoint() const;  // in the parent's coordinates
    void Moved();
    void Resized();
    void TellLayoutAbove();
    uint8_t EnabledParts() const;
    void RunLayouts();
    bool HaveChildrenRefitted() const;
    void ArrangeFromTop();
    void TellIfResized();

    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition;
    Vector2 sizeDelta{100, 100};

    // Grows whenever any layout may have work; a rectangle that has seen the current value is settled.
    static uint64_t layoutChanges;
    uint64_t settledAt = 0;
    Vector2 arrangedSize;      // with which the layouts here ran last
    Vector2 givenSize;         // by the layout above
    Vector2 toldSize{-1, -1};  // of which the components here heard last
    uint8_t knownParts = 0;    // which layout parts were enabled when the tree last changed here
    bool needsLayout = true;
    bool isArranging = false;
    bool awaitsTelling = false;
};

}  // namespace engine
