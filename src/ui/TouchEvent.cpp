#include "ui/TouchEvent.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/Device.h"
#include "engine/ui/InputSystem.h"

DESCRIBE_COMPONENT(TouchEvent, SingletonComponent<TouchEvent>, FIELDS())

static bool IsFinger(int32_t id) { return id >= 0 && id < TouchEvent::MAX_TOUCH_COUNT; }

// The screen may change its size at any time.
static float ClickCoordRange() {
    const auto width = static_cast<float>(Device::Get().screenWidth);
    const auto height = static_cast<float>(Device::Get().screenHeight);
    return std::max(TouchEvent::BASE_CLICK_COORD_MIN,
                    TouchEvent::BASE_CLICK_COORD_RANGE / ((1280.0f / width + 720.0f / height) * 0.5f));
}

void TouchEvent::ReleaseInstance() {
    ResetTouchFlag();
    for (auto* const events : {&eventBegin, &eventMove, &eventStationary, &eventEnd})
        for (TouchEventDelegate& event : *events) event.Clear();
    eventClick.Clear();
    eventLobbyActorClick.Clear();
}

void TouchEvent::OnUpdate() {
    if (!_isTouchEvent) return;
    for (const Touch& touch : Input::Touches()) {
        if (!IsFinger(touch.fingerId)) continue;
        const auto id = static_cast<size_t>(touch.fingerId);
        const auto [x, y] = touch.position;
        *_toldPosition = touch.position;
        if (touch.phase == TouchPhase::Began) {
            _beginCoord[id] = touch.position;
            const Ref<InputSystem> input = InputSystem::Current();
            _canClick[id] = !input || input->CanPress(touch.position);
            (*_arrTouchFlag)[id] = true;
            OnBeginEvent(touch.fingerId, x, y, 0, 0);
            continue;
        }
        if (!(*_arrTouchFlag)[id]) continue;
        const Vector2 way = touch.position - _beginCoord[id];
        if (touch.phase == TouchPhase::Moved) {
            OnMoveEvent(touch.fingerId, x, y, way.x, way.y);
        } else if (touch.phase == TouchPhase::Ended) {
            (*_arrTouchFlag)[id] = false;
            OnEndEvent(touch.fingerId, x, y, way.x, way.y);
        }
    }
    _toldPosition->reset();
}

// ---- Raising ----

static void Raise(const std::array<TouchEvent::TouchEventDelegate, TouchEvent::MAX_TOUCH_COUNT>& events,
                  TouchPhase phase, int32_t id, float curX, float curY, float distX, float distY) {
    if (IsFinger(id)) events[static_cast<size_t>(id)].Raise(phase, id, curX, curY, distX, distY);
}

void TouchEvent::OnBeginEvent(int32_t id, float curX, float curY, float distX, float distY) {
    Raise(eventBegin, TouchPhase::Began, id, curX, curY, distX, distY);
    eventLobbyActorClick.Raise(id, curX, curY);
}

void TouchEvent::OnMoveEvent(int32_t id, float curX, float curY, float distX, float distY) {
    Raise(eventMove, TouchPhase::Moved, id, curX, curY, distX, distY);
}

void TouchEvent::OnStationaryEvent(int32_t id, float curX, float curY, float distX, float distY) {
    Raise(eventStationary, TouchPhase::Stationary, id, curX, curY, distX, distY);
}

void TouchEvent::OnEndEvent(int32_t id, float curX, float curY, float distX, float distY) {
    Raise(eventEnd, TouchPhase::Ended, id, curX, curY, distX, distY);
    if (IsFinger(id) && _canClick[static_cast<size_t>(id)] &&
        (std::abs(distX) + std::abs(distY)) * 0.5f <= ClickCoordRange())
        eventClick.Raise(id, curX, curY);
}

// ---- Questions and switches ----

bool TouchEvent::IsPointerOverUI() {
    const Ref<InputSystem> input = InputSystem::Current();
    return input && !input->HitAll(_toldPosition->value_or(Input::PointerPosition())).empty();
}

bool TouchEvent::IsTouch(int32_t id) { return IsFinger(id) && (*_arrTouchFlag)[static_cast<size_t>(id)]; }

int32_t TouchEvent::GetCurTouchCount() {
    return static_cast<int32_t>(std::ranges::count(*_arrTouchFlag, true));
}

void TouchEvent::ResetTouchFlag() { _arrTouchFlag->fill(false); }

void TouchEvent::Deactive_TouchEvent() {
    _isTouchEvent = false;
    ResetTouchFlag();
}
