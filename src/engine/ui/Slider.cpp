#include "engine/ui/Slider.h"

#include "engine/math/Math.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(Slider, Selectable,
                   FIELDS(minimum, maximum, value, whole, flips, direction, fillRect, handleRect, changed),
                   OPERATIONS(SetValue))

bool Slider::IsVertical() const {
    return direction == SliderDirection::BottomToTop || direction == SliderDirection::TopToBottom;
}

bool Slider::IsReversed() const {
    return direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
}

float Slider::GetPart() const { return Math::InverseLerp(minimum, maximum, value); }

void Slider::SetPart(float part) { SetValue(Math::Lerp(minimum, maximum, part)); }

void Slider::SetMinimum(float bound) {
    minimum = bound;
    SetValue(value);
    ShowValue();
}

void Slider::SetMaximum(float bound) {
    maximum = bound;
    SetValue(value);
    ShowValue();
}

void Slider::SetWhole(bool on) {
    whole = on;
    SetValue(value);
}

void Slider::Store(float newValue, bool raises) {
    newValue = Math::Clamp(newValue, minimum, maximum);
    if (whole) newValue = Math::Round(newValue);
    if (newValue == value) return;
    value = newValue;
    hasChanged = true;
    ShowValue();
    if (raises) changed.Raise(value);
}

void Slider::ShowValue() {
    const float part = IsReversed() ? 1 - GetPart() : GetPart();
    if (fillRect) {
        Vector2 from{0, 0};
        Vector2 to{1, 1};
        float& end = IsReversed() ? (IsVertical() ? from.y : from.x) : (IsVertical() ? to.y : to.x);
        end = part;
        fillRect->SetAnchorMin(from);
        fillRect->SetAnchorMax(to);
    }
    if (handleRect) {
        handleRect->SetAnchorMin(IsVertical() ? Vector2{0, part} : Vector2{part, 0});
        handleRect->SetAnchorMax(IsVertical() ? Vector2{1, part} : Vector2{part, 1});
    }
}

// Taken at the handle, the handle does not jump; elsewhere it comes to the finger.
void Slider::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!CanInteract()) return;
    hasChanged = false;
    grip = {};
    if (handleRect && handleRect->ContainsScreenPoint(event.position, event.camera)) {
        if (const auto at = handleRect->ScreenToLocal(event.position, event.camera))
            grip = *at - handleRect->GetRect().Center();
    } else {
        Follow(event);
    }
}

void Slider::OnPointerUp(const PointerEvent& event) {
    Selectable::OnPointerUp(event);
    const bool isOver = event.hit && event.hit->IsChildOf(GetObject());
    if (flips && !hasChanged && isOver && CanInteract()) SetPart(1 - GetPart());
}

void Slider::OnDrag(const PointerEvent& event) {
    if (CanInteract()) Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    const Ref<RectTransform>& moving = handleRect ? handleRect : fillRect;
    const RectTransform* track = moving ? moving->GetParentRect() : RectTransform::Of(*this);
    if (track == nullptr) return;
    const std::optional<Vector2> finger = track->ScreenToLocal(event.position, event.camera);
    const Rect area = track->GetRect();
    const float length = IsVertical() ? area.height : area.width;
    if (!finger || length <= 0) return;
    const Vector2 way = *finger - grip - area.Min();
    const float part = Math::Clamp01((IsVertical() ? way.y : way.x) / length);
    SetPart(IsReversed() ? 1 - part : part);
}

void Slider::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

}  // namespace engine
