#pragma once

#include "core/Game.h"
#include "engine/Object.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"

namespace engine {
class Camera;
}

// One kind of screen effect at work, and what all of them return to.
class ScreenEffectProcess {
public:
    virtual ~ScreenEffectProcess() = default;

    static void SetDefaultCameraValue(const Ref<Camera>& camera);
    static const Vector3& GetDefaultCameraPos() { return _defaultCameraPos; }
    static const Quaternion& GetDefaultCameraRoation() { return _defaultCameraRotation; }

private:
    inline static Vector3 _defaultCameraPos;
    inline static Quaternion _defaultCameraRotation;
};
