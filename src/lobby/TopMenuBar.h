#pragma once

#include "core/NotBuilt.h"
#include "engine/Component.h"

// The bar above the main windows.
class TopMenuBar : public Component {
public:
    void StopNotice() { NotBuilt(); }
    void ReStartNotice() { NotBuilt(); }

    Ref<SceneObject> _eventObj;  // takes the touches while help bubbles show
};
