#include "engine/ui/ToggleGroup.h"

#include "engine/ui/Toggle.h"

namespace engine {

DESCRIBE_COMPONENT(ToggleGroup, Component, FIELDS(allowsNone))

Ref<Toggle> ToggleGroup::GetOn() const {
    for (const Ref<Toggle>& toggle : toggles)
        if (toggle && toggle->IsOn()) return toggle;
    return nullptr;
}

void ToggleGroup::SetAllOff() {
    const bool before = std::exchange(allowsNone, true);
    for (const Ref<Toggle>& toggle : std::vector(toggles))
        if (toggle) toggle->SetOn(false);
    allowsNone = before;
}

void ToggleGroup::Add(Toggle& toggle) {
    toggles.emplace_back(&toggle);
    if (toggle.IsOn()) SwitchOthersOff(toggle, true);
}

void ToggleGroup::Remove(Toggle& toggle) { std::erase(toggles, Ref<Toggle>(&toggle)); }

bool ToggleGroup::IsAnotherOn(const Toggle& toggle) const {
    return std::any_of(toggles.begin(), toggles.end(), [&](const Ref<Toggle>& other) {
        return other && other.Get() != &toggle && other->IsOn();
    });
}

void ToggleGroup::SwitchOthersOff(Toggle& toggle, bool raises) {
    for (const Ref<Toggle>& other : std::vector(toggles)) {
        if (!other || other.Get() == &toggle) continue;
        if (raises)
            other->SetOn(false);
        else
            other->SetOnSilently(false);
    }
}

}  // namespace engine
