#pragma once

#include <vector>

#include "engine/world/Component.h"

namespace engine {

class Toggle;

// At most one of its toggles is on.
class ToggleGroup : public Component {
    DESCRIBED_COMPONENT
public:
    // Whether the last one may be switched off.
    bool AllowsNone() const { return allowsNone; }

    // Of the active ones; empty when none is on.
    Ref<Toggle> GetOn() const;
    void SetAllOff();

    // ---- For the toggles ----

    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    bool IsAnotherOn(const Toggle& toggle) const;
    void SwitchOthersOff(Toggle& toggle, bool raises);

private:
    bool allowsNone = false;
    std::vector<Ref<Toggle>> toggles;  // the active ones
};

}  // namespace engine
