#pragma once

#include <array>
#include <vector>

#include "engine/platform/Input.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

namespace engine {

// Turns touches into pointer events for the widgets under them. Nothing in the interface reacts while none
// exists; the game makes one, on a root object that survives scene loads.
class InputSystem : public Component {
    DESCRIBED_COMPONENT
public:
    static Ref<InputSystem> Current();  // the active one

    // Whether both are under one finger.
    static bool IsSamePlace(Vector2 a, Vector2 b);

    // How far a finger moves before a press becomes a drag, in pixels.
    void SetDragThreshold(int32_t pixels) { dragThreshold = pixels; }

    // Everything that can be hit at a point of the screen, topmost first.
    std::vector<Ref<SceneObject>> HitAll(Vector2 screenPoint) const;

    // A thumb often taps twice, and the second tap may meet something new: a price where the button to the shop was.
    // That takes no press for its first 0.4 s. What was tapped and still stands there does, as the rest of the screen.
    bool CanPress(Vector2 screenPoint) const;

    // Clicks an object, or the nearest ancestor that takes clicks, as a finger would, wherever it is and
    // whatever covers it. False when nothing takes the click.
    static bool Click(const Ref<SceneObject>& target);

    // Once a frame, after the updates.
    static void DispatchAll();
    // Once a frame, when it is drawn.
    static void WatchTargets();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Finger {
        PointerEvent event;
        bool isDown = false;
        Ref<SceneObject> pressTarget;  // heard the press; hears the release
        Ref<SceneObject> clickTarget;
        Ref<SceneObject> dragTarget;
    };

    struct Tap {
        Vector2 position;
        Ref<SceneObject> target;  // empty where the interface takes no tap
        bool hasGone = false;     // since then: a box comes back with another question
        uint64_t shown = 0;       // the identity of what would take the next one
        int64_t shownSince = 0;   // by the monotonic clock
        bool isSeen = false;      // that one, for long enough
    };

    Ref<SceneObject> Hit(Vector2 screenPoint) const;  // the topmost
    void Dispatch(const Touch& touch);
    void Press(Finger& finger);
    bool IsDragged(const Ref<SceneObject>& target) const;
    void Move(Finger& finger);
    void Release(Finger& finger, bool clicks);
    void Scroll();

    int32_t dragThreshold = 10;
    std::array<Finger, Input::maxTouches> fingers;
    // The last one, and those before it where something new had yet to be seen. Until something is dragged or
    // scrolled.
    std::vector<Tap> taps;
};

}  // namespace engine
