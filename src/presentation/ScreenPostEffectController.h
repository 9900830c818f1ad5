#pragma once

#include "core/Game.h"
#include "engine/Object.h"

namespace engine {
class Camera;
}

// The picture effects that one camera has in use.
class ScreenPostEffectController {
public:
    void Init(const Ref<Camera>& camera);
    void Clear();
};
