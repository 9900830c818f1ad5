#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class SystemMessage;

// A short message that comes from the object pool and goes by itself.
class PopupUI : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<SystemMessage> systemMsg;  // what it shows
};
