#pragma once

#include "engine/math/Color.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

namespace engine {

class Graphic;

// Base of the controls: buttons, toggles, sliders and input fields. Tints a graphic by its state.
class Selectable : public Component, public PointerDownHandler, public PointerUpHandler {
    DESCRIBED_COMPONENT
public:
    // Its own flag.
    bool IsInteractive() const { return interactive; }
    void SetInteractive(bool on);
    // Also active, enabled, and allowed by the canvas groups above.
    bool CanInteract() const;

    // What is tinted: the graphic on the same object if none is set.
    Ref<Graphic> GetTarget() const;
    void SetTarget(const Ref<Graphic>& value);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowState();

    bool interactive = true;
    Ref<Graphic> target;
    bool tints = true;
    Color normalColor = Color::white;
    Color pressedColor{0.78f, 0.78f, 0.78f, 1};
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};
    bool isPressed = false;
};

}  // namespace engine
