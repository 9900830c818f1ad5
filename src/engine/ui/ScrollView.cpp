#include "engine/ui/ScrollView.h"

#include <cmath>
#include <limits>

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(ScrollView, Component,
                   FIELDS(content, viewport, horizontal, vertical, bounds, springTime, glides, remainingSpeed,
                          wheelStep, moved))

namespace {

constexpr float stillSpeed = 1;  // units a second
constexpr float runningSpeed = 100;
constexpr float liftTime = 0.08f;  // what the finger did last tells how fast the content glides on

// What a finger still moves a content that is pulled beyond its end by `excess`: less and less.
float Stretch(float excess, float viewLength) {
    if (viewLength <= 0) return 0;
    return (1 - 1 / (std::abs(excess) * 0.55f / viewLength + 1)) * viewLength * (excess < 0 ? -1.0f : 1.0f);
}

}  // namespace

Ref<RectTransform> ScrollView::GetContent() const { return content; }

void ScrollView::SetContent(const Ref<RectTransform>& value) { content = value; }

Ref<RectTransform> ScrollView::GetViewport() const {
    return viewport ? viewport : Ref<RectTransform>(RectTransform::Of(*this));
}

void ScrollView::SetScrolls(bool horizontally, bool vertically) {
    horizontal = horizontally;
    vertical = vertically;
}

ScrollView::Bounds ScrollView::Measure() const {
    const RectTransform& window = *GetViewport();
    Bounds result{window.GetRect(), {}};
    const Matrix4 toView = window.GetWorldToLocal() * content->GetLocalToWorld();
    const Rect own = content->GetRect();
    Vector2 min{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
    Vector2 max = -min;
    for (const Vector2 corner :
         {own.Min(), own.Max(), Vector2{own.XMin(), own.YMax()}, {own.XMax(), own.YMin()}}) {
        const Vector3 at = toView.MultiplyPoint(corner);
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    const Vector2 missing{std::max(result.view.width - (max.x - min.x), 0.0f),
                          std::max(result.view.height - (max.y - min.y), 0.0f)};
    min -= Vector2::Scale(missing, content->GetPivot());
    max += Vector2::Scale(missing, Vector2::one - content->GetPivot());
    result.content = Rect::FromMinMax(min, max);
    return result;
}

Vector2 ScrollView::Excess(const Bounds& at, Vector2 way) {
    const auto along = [](float viewMin, float viewMax, float min, float max) {
        const float excess = min > viewMin ? viewMin - min : max < viewMax ? viewMax - max : 0.0f;
        return std::abs(excess) < 0.01f ? 0.0f : excess;  // the rest is rounding
    };
    return {along(at.view.XMin(), at.view.XMax(), at.content.XMin() + way.x, at.content.XMax() + way.x),
            along(at.view.YMin(), at.view.YMax(), at.content.YMin() + way.y, at.content.YMax() + way.y)};
}

Vector2 ScrollView::GetNormalizedPosition() const {
    if (!content) return {};
    const Bounds at = Measure();
    const auto along = [](float viewMin, float viewLength, float min, float length) {
        if (length <= viewLength + 0.001f) return viewMin > min ? 1.0f : 0.0f;
        return (viewMin - min) / (length - viewLength);
    };
    return {along(at.view.XMin(), at.view.width, at.content.XMin(), at.content.width),
            along(at.view.YMin(), at.view.height, at.content.YMin(), at.content.height)};
}

void ScrollView::SetNormalizedPosition(Vector2 value) {
    if (!content) return;
    const Bounds at = Measure();
    const Vector2 hidden = at.content.Size() - at.view.Size();
    const Vector2 way = at.view.Min() - Vector2::Scale(value, hidden) - at.content.Min();
    content->SetAnchoredPosition(content->GetAnchoredPosition() + way);
    velocity = {};
}

void ScrollView::Place(Vector2 position) {
    const Vector2 current = content->GetAnchoredPosition();
    content->SetAnchoredPosition({horizontal ? position.x : current.x, vertical ? position.y : current.y});
}

void ScrollView::OnPointerDown(const PointerEvent&) { velocity = {}; }

bool ScrollView::TakesClick(const PointerEvent& event) const {
    if (!InputSystem::IsSamePlace(event.position, event.pressPosition)) return true;
    if (!content) return false;
    const Bounds at = Measure();
    const Vector2 way = event.position - event.pressPosition;
    return std::abs(way.x) > std::abs(way.y) ? horizontal && at.content.width > at.view.width + 1
                                             : vertical && at.content.height > at.view.height + 1;
}

bool ScrollView::TakesPress(const PointerEvent&) const { return velocity.Length() > runningSpeed; }

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!content) return;
    const std::optional<Vector2> finger = GetViewport()->ScreenToLocal(event.position, event.camera);
    if (!finger) return;
    isDragging = true;
    lastSteps.clear();
    dragStart = *finger;
    contentStart = content->GetAnchoredPosition();
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!isDragging || !content) return;
    const std::optional<Vector2> finger = GetViewport()->ScreenToLocal(event.position, event.camera);
    if (!finger) return;
    Vector2 position = contentStart + (*finger - dragStart);
    if (bounds != ScrollBounds::Free) {
        const Bounds at = Measure();
        const Vector2 excess = Excess(at, position - content->GetAnchoredPosition());
        position += excess;
        if (bounds == ScrollBounds::Elastic)
            position -= {Stretch(excess.x, at.view.width), Stretch(excess.y, at.view.height)};
    }
    Place(position);
}

void ScrollView::OnEndDrag(const PointerEvent&) { isDragging = false; }

void ScrollView::Scroll(float wheelSteps) {
    if (!content) return;
    const Vector2 way = vertical ? Vector2{0, -wheelSteps * wheelStep} : Vector2{wheelSteps * wheelStep, 0};
    const Vector2 excess = bounds == ScrollBounds::Free ? Vector2() : Excess(Measure(), way);
    Place(content->GetAnchoredPosition() + way + excess);
    velocity = {};
}

void ScrollView::OnEnable() {
    if (!content) return;
    lastPosition = content->GetAnchoredPosition();
    lastSize = content->GetSize();
}

void ScrollView::OnDisable() {
    isDragging = false;
    velocity = {};
}

void ScrollView::OnLateUpdate() {
    if (!content) return;
    const float seconds = Time::UnscaledDeltaTime();
    const Vector2 size = content->GetSize();
    const bool isStill = !isDragging && velocity == Vector2() &&
                         content->GetAnchoredPosition() == lastPosition && size == lastSize && !IsBeyondEnd();
    if (isStill || seconds <= 0) return;

    if (isDragging) {
        MeasureSpeed(seconds);
    } else {
        Glide(seconds);
    }
    const Vector2 position = content->GetAnchoredPosition();
    const bool hasMoved = position != lastPosition || size != lastSize;
    lastPosition = position;
    lastSize = size;
    if (hasMoved) moved.Raise(GetNormalizedPosition());
}

// Whatever stopped it there, it still has to come back.
bool ScrollView::IsBeyondEnd() const {
    if (bounds == ScrollBounds::Free) return false;
    const Vector2 excess = Excess(Measure(), {});
    return (horizontal && excess.x != 0) || (vertical && excess.y != 0);
}

void ScrollView::MeasureSpeed(float seconds) {
    if (!glides) return;
    lastSteps.insert(lastSteps.begin(), {content->GetAnchoredPosition() - lastPosition, seconds});
    Vector2 way;
    float time = 0;
    size_t count = 0;
    for (; count < lastSteps.size() && time < liftTime; ++count) {
        way += lastSteps[count].way;
        time += lastSteps[count].seconds;
    }
    lastSteps.resize(count);
    velocity = way / time;
}

void ScrollView::Glide(float seconds) {
    const Vector2 excess = bounds == ScrollBounds::Free ? Vector2() : Excess(Measure(), {});
    Vector2 position = content->GetAnchoredPosition();
    const auto move = [&](float& at, float& speed, float back) {
        if (back != 0 && bounds == ScrollBounds::Elastic) {
            const float end = at + back;
            at = Math::SmoothDamp(at, end, speed, springTime, seconds);
            if (std::abs(speed) < stillSpeed && std::abs(back) < 0.1f) {
                at = end;
                speed = 0;
            }
        } else if (back != 0) {
            at += back;
            speed = 0;
        } else {
            speed *= std::pow(remainingSpeed, seconds);
            if (std::abs(speed) < stillSpeed) speed = 0;
            at += speed * seconds;
        }
    };
    if (horizontal) move(position.x, velocity.x, excess.x);
    if (vertical) move(position.y, velocity.y, excess.y);
    Place(position);
}

}  // namespace engine
