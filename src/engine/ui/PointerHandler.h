#pragma once

#include "engine/math/Vector2.h"
#include "engine/world/Object.h"

namespace engine {

class Camera;
class SceneObject;

struct PointerEvent {
    int32_t fingerId = 0;
    Vector2 position;  // in pixels from the bottom left corner of the screen
    Vector2 delta;     // since the last event of this finger
    Vector2 pressPosition;
    Ref<SceneObject> hit;      // the topmost object under the finger now
    Ref<SceneObject> pressed;  // the one that was under it when it went down
    Ref<Camera> camera;        // that shows the touched canvas; none on a canvas on the screen itself
    bool isDragging = false;
};

// Components that want touches derive from these beside Component. An event goes to the topmost object under
// the finger or, if none of its components takes that kind of event, to the nearest ancestor with one that
// does; there every such component that is enabled hears it.

class PointerDownHandler {
public:
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// Heard by the object that heard the press, wherever the finger is lifted, or when another one begins a drag.
class PointerUpHandler {
public:
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

// The finger went down and was lifted over the same handling object, and no other one began a drag.
class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// The finger moved by more than the drag threshold while it was down. One finger at a time drags an object.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnBeginDrag(const PointerEvent& /*event*/) {}  // where it passed the threshold
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& /*event*/) {}

    // Whether a drag, as far as it has come, takes the finger from the button under it, as a list does that scrolls.
    virtual bool TakesClick(const PointerEvent& /*event*/) const { return true; }
    // Whether already the press is its own and clicks nothing, as on a list that still runs.
    virtual bool TakesPress(const PointerEvent& /*event*/) const { return false; }
};

}  // namespace engine
