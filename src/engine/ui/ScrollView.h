#pragma once

#include "engine/Event.h"
#include "engine/ui/PointerHandler.h"

namespace engine {

class RectTransform;

DESCRIBED_ENUM(ScrollBounds, uint8_t, Free, Elastic, Clamped)

// Moves its content behind a window by dragging, and lets it glide on.
class ScrollView : public Component, public PointerDownHandler, public DragHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<Vector2> moved;  // with the normalised position

    Ref<RectTransform> GetContent() const;
    void SetContent(const Ref<RectTransform>& value);
    Ref<RectTransform> GetViewport() const;  // its own rectangle if none is set

    bool ScrollsHorizontally() const { return horizontal; }
    bool ScrollsVertically() const { return vertical; }
    void SetScrolls(bool horizontally, bool vertically);

    // 0..1 from the left and from the bottom; also outside while the content is pulled beyond its bounds.
    Vector2 GetNormalizedPosition() const;
    void SetNormalizedPosition(Vector2 value);
    Vector2 GetVelocity() const { return velocity; }
    void SetVelocity(Vector2 unitsPerSecond) { velocity = unitsPerSecond; }
    void StopMovement() { velocity = {}; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    Ref<RectTransform> content;
    Ref<RectTransform> viewport;
    bool horizontal = false;
    bool vertical = true;
    ScrollBounds bounds = ScrollBounds::Elastic;
    float elasticity = 0.1f;        // seconds to spring back
    bool glides = true;
    float deceleration = 0.135f;    // part of the speed that is left after a second
    Vector2 velocity;
};

}  // namespace engine
