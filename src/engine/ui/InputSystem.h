#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/ui/PointerHandler.h"

namespace engine {

// Turns touches into pointer events for the widgets under them. Nothing in the interface reacts while none
// exists; the game makes one, on a root object that survives scene loads.
class InputSystem : public Component {
    DESCRIBED_COMPONENT
public:
    static Ref<InputSystem> Current();  // the active one

    // How far a finger moves before a press becomes a drag, in pixels.
    int32_t GetDragThreshold() const { return dragThreshold; }
    void SetDragThreshold(int32_t pixels) { dragThreshold = pixels; }

    // Whether anything in the interface lies under the pointer, or under that finger.
    bool IsPointerOverInterface() const;
    bool IsPointerOverInterface(int32_t fingerId) const;
    // Everything that can be hit at a point of the screen, topmost first.
    std::vector<Ref<SceneObject>> HitAll(Vector2 screenPoint) const;

    // Clicks an object, or the nearest ancestor that takes clicks, as a finger would, wherever it is and whatever
    // covers it. False when nothing takes the click.
    static bool Click(const Ref<SceneObject>& target);

    // Once a frame, after the updates.
    static void DispatchAll();

private:
    int32_t dragThreshold = 10;
};

}  // namespace engine
