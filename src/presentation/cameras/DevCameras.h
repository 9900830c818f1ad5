#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}
class BattleStage;
class BattleUI;
class CenterCamera;

// Aids for those who build maps; no scene of the game carries them.

// A free camera: the arrow keys and the wheel move it, the mouse turns it.
class CameraMovement : public Component {
    DESCRIBED_COMPONENT
public:
    float speed = 4, zoomSpeed = 3;
    float minX = -360, maxX = 360;  // without effect
    float minY = -45, maxY = 45;
    float sensX = 100, sensY = 100;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    float rotationX = 0, rotationY = 0;
    Vector3 defaultLocalEulerAngles;
    Vector2 lastPointer;
};

// Shows a camera's field of view. Its buttons count how long they are held, and leave the camera alone.
class CameraZoomInOut : public Component, public PointerDownHandler, public PointerUpHandler {
    DESCRIBED_COMPONENT
public:
    void FovUpdate();
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    Ref<Camera> cam;  // empty: the main camera
    Ref<SceneObject> ZoomIn, ZoomOut, DistanceInc, DistanceDec;
    Ref<Text> fov;
    float fFovMin = 4, fFovMax = 22;
    float fFovFactor = 0.5f, fZoom = 0.5f;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    Ref<CenterCamera> centerCam;
    float fZoomValue = 0.3f, fAccelerate = 0.001f;
    bool bZoomIn = false, bZoomOut = false, bInc = false, bDec = false;
};

// Holds the stage of a battle's interface, beside two texts for its camera.
class ChangeCameraPosition : public Component {
    DESCRIBED_COMPONENT
public:
    void ChangeCam();

    Ref<BattleUI> battleUI;
    Ref<BattleStage> curBattleStage;
    Ref<Text> dist, Range;
};
