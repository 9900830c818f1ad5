#pragma once

#include "engine/ui/Selectable.h"
#include "engine/world/Event.h"

namespace engine {

class RectTransform;

DESCRIBED_ENUM(SliderDirection, uint8_t, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

// A value that the player drags between two bounds.
class Slider : public Selectable, public DragHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<float> changed;

    float GetValue() const { return value; }
    // Clamped; raises the event if the value changes.
    void SetValue(float newValue) { Store(newValue, true); }
    void SetValueSilently(float newValue) { Store(newValue, false); }
    float GetPart() const;  // 0..1 between the bounds
    void SetPart(float part);

    float GetMinimum() const { return minimum; }
    float GetMaximum() const { return maximum; }
    // A value that falls outside the new bounds moves in, and the event tells.
    void SetMinimum(float bound);
    void SetMaximum(float bound);
    // Only whole numbers, halves going to the even neighbour.
    bool IsWhole() const { return whole; }
    void SetWhole(bool on);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    void Store(float newValue, bool raises);
    void ShowValue();
    void Follow(const PointerEvent& event);
    bool IsVertical() const;
    bool IsReversed() const;

    float minimum = 0;
    float maximum = 1;
    float value = 0;
    bool whole = false;
    bool flips = false;       // as a switch: a touch that leaves the value as it is takes it to the other end
    bool hasChanged = false;  // during this touch
    SliderDirection direction = SliderDirection::LeftToRight;
    Ref<RectTransform> fillRect;    // its anchors reach up to the value
    Ref<RectTransform> handleRect;  // its anchors follow the value
    Vector2 grip;                   // from the handle's middle to the finger
};

}  // namespace engine
