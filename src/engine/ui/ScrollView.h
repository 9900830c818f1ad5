#pragma once

#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {

class RectTransform;

DESCRIBED_ENUM(ScrollBounds, uint8_t,
               Free,     // the content goes anywhere
               Elastic,  // it can be pulled beyond its ends and springs back
               Clamped)

// Moves its content behind a window by dragging, and lets it glide on.
class ScrollView : public Component, public DragHandler, public PointerDownHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<Vector2> moved;  // once a frame in which the content moved, and when the view has another size

    Ref<RectTransform> GetContent() const;
    void SetContent(const Ref<RectTransform>& value);
    Ref<RectTransform> GetViewport() const;  // its own rectangle if none is set

    void SetScrolls(bool horizontally, bool vertically);

    // 0..1 from the left and from the bottom; outside of that while the content is pulled beyond its ends.
    Vector2 GetNormalizedPosition() const;
    void SetNormalizedPosition(Vector2 value);
    Vector2 GetVelocity() const { return velocity; }  // units a second
    void StopMovement() { velocity = {}; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    // Where there is nothing to scroll that way, a finger that slides a little still taps.
    bool TakesClick(const PointerEvent& event) const override;
    bool TakesPress(const PointerEvent& event) const override;  // while it runs, a finger means to stop it
    void Scroll(float wheelSteps);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void OnRectChanged() override { moved.Raise(GetNormalizedPosition()); }

private:
    // Both in the viewport's coordinates. A content that is smaller than the view counts as large as it.
    struct Bounds {
        Rect view;
        Rect content;
    };
    Bounds Measure() const;
    // How far a content that is moved by `way` has to go back to fill the view again.
    static Vector2 Excess(const Bounds& at, Vector2 way);
    bool IsBeyondEnd() const;
    void Place(Vector2 position);
    void MeasureSpeed(float seconds);
    void Glide(float seconds);

    Ref<RectTransform> content;
    Ref<RectTransform> viewport;
    bool horizontal = false;
    bool vertical = true;
    ScrollBounds bounds = ScrollBounds::Elastic;
    float springTime = 0.1f;  // seconds to come back from beyond an end
    bool glides = true;
    float remainingSpeed = 0.135f;  // part of the speed that is left after a second of gliding
    float wheelStep = 40;

    Vector2 velocity;
    bool isDragging = false;
    Vector2 dragStart;  // of the finger, in the viewport
    Vector2 contentStart;
    Vector2 lastPosition;  // of the content, when it was last looked at
    Vector2 lastSize;
    struct Step {
        Vector2 way;
        float seconds = 0;
    };
    std::vector<Step> lastSteps;  // of the drag, the newest first
};

}  // namespace engine
