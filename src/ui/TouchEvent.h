#pragma once

#include <array>
#include <optional>

#include "core/managers/SingletonComponent.h"
#include "engine/math/Vector2.h"
#include "engine/platform/Input.h"
#include "engine/world/StaticEvent.h"

// Hands the touches of up to five fingers to whoever listens, whatever the interface does with them: listeners
// ask IsPointerOverUI themselves. A finger that went down while this was off counts only from its next touch.
class TouchEvent : public SingletonComponent<TouchEvent> {
    DESCRIBED_COMPONENT
public:
    static constexpr int32_t MAX_TOUCH_COUNT = 5;
    static constexpr float BASE_CLICK_COORD_RANGE = 5;  // pixels at 1280×720
    static constexpr float BASE_CLICK_COORD_MIN = 3;

    // Phase, finger, position in screen pixels, and the way since the touch began.
    using TouchEventDelegate = StaticEvent<TouchPhase, int32_t, float, float, float, float>;
    using ClickEventDelegate = StaticEvent<int32_t, float, float>;  // finger, position

    // By finger.
    inline static std::array<TouchEventDelegate, MAX_TOUCH_COUNT> eventBegin;
    inline static std::array<TouchEventDelegate, MAX_TOUCH_COUNT> eventMove;
    inline static std::array<TouchEventDelegate, MAX_TOUCH_COUNT> eventStationary;
    inline static std::array<TouchEventDelegate, MAX_TOUCH_COUNT> eventEnd;
    // A finger was lifted near where it went down, and what lay there could be seen by then.
    inline static ClickEventDelegate eventClick;
    inline static ClickEventDelegate eventLobbyActorClick;  // a finger went down

    static bool IsPointerOverUI();  // of a touch that is being told, whether that finger is
    static bool IsTouch(int32_t id);
    static int32_t GetCurTouchCount();
    static void ResetTouchFlag();

    void Active_TouchEvent() { _isTouchEvent = true; }
    void Deactive_TouchEvent();
    bool isTouchEvent() const { return _isTouchEvent; }

    void OnBeginEvent(int32_t id, float curX, float curY, float distX, float distY);
    void OnMoveEvent(int32_t id, float curX, float curY, float distX, float distY);
    void OnStationaryEvent(int32_t id, float curX, float curY, float distX, float distY);  // nobody raises it
    void OnEndEvent(int32_t id, float curX, float curY, float distX, float distY);

protected:
    void ReleaseInstance() override;
    void OnUpdate() override;

private:
    inline static Lasting<std::array<bool, MAX_TOUCH_COUNT>> _arrTouchFlag;
    inline static Lasting<std::optional<Vector2>> _toldPosition;
    bool _isTouchEvent = true;
    std::array<Vector2, MAX_TOUCH_COUNT> _beginCoord;
    std::array<bool, MAX_TOUCH_COUNT> _canClick{};
};
