#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Camera;
}

// The levels of detail of a unit's shaders. It only holds them.
class ShaderLOD : public Component {
    DESCRIBED_COMPONENT
public:
    bool _forceEnableOutline = false, _forceDisableOutline = false;
    int32_t _shaderLOD1 = 200, _shaderLOD2 = 400, _curShaderLOD = 400;
};

// How many columns of scenery a map's author lays out. It only holds the number.
class EnvScroll_DrawGizmos : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t columnCount = 15;
};

// For a map's author: a button in the corner that lets a probe draw its picture of the surroundings anew.
class RefleshProbe : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Camera> probeComponent;  // draws into a texture, and is switched off in between

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void OnClick();

    bool isReflesh = false;
    bool isButtonActive = true;
    int64_t renderID = 0;  // the frame in which it draws
    Ref<SceneObject> button;
};
