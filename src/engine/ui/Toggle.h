#pragma once

#include "engine/ui/Selectable.h"
#include "engine/world/Event.h"

namespace engine {

class ToggleGroup;

// A switch. In a group, switching one on switches the others off.
class Toggle : public Selectable, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<bool> changed;

    bool IsOn() const { return on; }
    void SetOn(bool value) { Store(value, true); }  // raises the event if the state changes
    void SetOnSilently(bool value) { Store(value, false); }

    void SetGroup(const Ref<ToggleGroup>& value);

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Store(bool value, bool raises);

    bool on = false;
    Ref<Graphic> mark;  // shows only while on
    Ref<ToggleGroup> group;
};

}  // namespace engine
