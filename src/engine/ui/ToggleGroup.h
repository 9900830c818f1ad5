#pragma once

#include <vector>

#include "engine/Component.h"

namespace engine {

class Toggle;

// At most one of its toggles is on.
class ToggleGroup : public Component {
    DESCRIBED_COMPONENT
public:
    // Whether a tap may switch the last one off.
    bool AllowsNone() const { return allowsNone; }
    void SetAllowsNone(bool on) { allowsNone = on; }

    // Active toggles only.
    Ref<Toggle> GetOn() const;
    bool IsAnyOn() const;
    void SetAllOff();

private:
    friend class Toggle;
    void OnSwitchedOn(Toggle& toggle);

    bool allowsNone = false;
    std::vector<Ref<Toggle>> toggles;  // the active ones
};

}  // namespace engine
