#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Camera;
}

// Shows the canvas on its object through the camera of the interface.
class InitUICameraToCanvas : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnCreate() override;

private:
    Ref<Camera> _tempCam;  // only there while somebody works on the scene
};
