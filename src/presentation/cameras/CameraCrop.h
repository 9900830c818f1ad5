#pragma once

#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "presentation/EnvTypes.h"

namespace engine {
class Camera;
}

// Holds the ratio that a camera's picture is made for.
class CameraCrop : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr float ratioX = 16, ratioY = 9;

    float targetRatio = ratioX / ratioY;
    float minRatio = ratioX / ratioY;
    Ref<Camera> _camera;
};

// A panel over the picture of that ratio, or at one of its sides on a wider screen. It counts in pixels.
class CameraCropDeco : public Component {
    DESCRIBED_COMPONENT
public:
    void UpdatePosition();  // when the screen or the ratio has changed

    Vector2 targetAspect{16, 9};
    float _offsetWidth = 40;
    float _offsetX = 0;
    DecoAlign _decoalign = DecoAlign::CENTER;

protected:
    void OnStart() override;
    void OnUpdate() override { UpdatePosition(); }

private:
    Ref<RectTransform> _target;
    int32_t _latestScreenWidth = 0, _latestScreenHeight = 0;
    float _latestTargetRatio = 0;
};
