#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
}

class LocalizeString;
class SmithyCraftStatusSlot;
class StandardItemSlot;

// Asks whether to spend hourglasses on a running craft. The slot that opened it sends the request.
class SmithyCarftInstant : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<SmithyCraftStatusSlot>& slot);  // with too few it stays closed and says so
    void closeInstantSlot();

private:
    Ref<LocalizeString> title;
    Ref<LocalizeString> instantDesc;
    Ref<LocalizeString> needCostTxt;
    Ref<Button> okButton;
    Ref<StandardItemSlot> _slot;
};
