/*
 * Moves and turns a free camera from keys, wheel and mouse, shows a field of view as text, and
 * picks up the stage of a battle's interface. The free camera adds up its mouse turns and applies
 * them to the angles it was created with. The field of view display sets flags on pointer down,
 * reads them in its update and clears them on pointer up.
 */
#include "presentation/cameras/DevCameras.h"

#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Input.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/CenterCamera.h"

DESCRIBE_COMPONENT(CameraMovement, Component, FIELDS(speed, zoomSpeed, minX, maxX, minY, maxY, sensX, sensY))
DESCRIBE_COMPONENT(CameraZoomInOut, Component,
                   FIELDS(cam, ZoomIn, ZoomOut, DistanceInc, DistanceDec, fov, fFovMin, fFovMax, fFovFactor,
                          fZoom))
DESCRIBE_COMPONENT(ChangeCameraPosition, Component, FIELDS(battleUI, curBattleStage, dist, Range),
                   OPERATIONS(ChangeCam))

void CameraMovement::OnCreate() {
    defaultLocalEulerAngles = GetTransform().GetLocalAngles();
    // Without a starting point the first update would take the pointer's whole position as a
    // movement.
    lastPointer = Input::PointerPosition();
}

void CameraMovement::OnUpdate() {
    constexpr float mouseUnitsPerPixel = 0.1f;
    // Gives 1, 0 or -1, so two opposite keys held together cancel out.
    const auto axis = [](Key more, Key less) {
        return static_cast<float>(Input::IsHeld(more) - Input::IsHeld(less));
    };
    const float step = speed * Time::DeltaTime();
    // Keys are scaled by frame time, at speed 4 and 0.02 s a step of 0.08; the wheel is not.
    const Vector3 way(axis(Key::Right, Key::Left) * step, axis(Key::Up, Key::Down) * step,
                      Input::GetWheel() * zoomSpeed);
    // The step is relative to the main camera's view, not to this object. Without a main camera
    // the object stays in place but can still turn.
    if (const Ref<Camera> camera = Camera::GetMain())
        GetTransform().SetPosition(GetTransform().GetPosition() +
                                   camera->GetTransform().TransformDirection(way));

    const Vector2 mouse = (Input::PointerPosition() - lastPointer) * mouseUnitsPerPixel;
    // Stored before the button test, so that movement with the button up is not added to the next
    // drag.
    lastPointer = Input::PointerPosition();
    if (!Input::IsButtonHeld(0)) return;
    // A drag of 50 pixels counts as 5 units; at sensitivity 100 and a frame of 0.02 s it adds 10
    // degrees.
    rotationX += mouse.x * sensX * Time::DeltaTime();
    // Only the up and down turn is limited; the sideways turn can go round without end.
    rotationY = Math::Clamp(rotationY + mouse.y * sensY * Time::DeltaTime(), minY, maxY);
    GetTransform().SetLocalAngles(defaultLocalEulerAngles + Vector3(-rotationY, rotationX, 0));
}

void CameraZoomInOut::OnStart() {
    if (!cam) cam = Camera::GetMain();
    if (cam) centerCam = cam->GetComponent<CenterCamera>();
}

void CameraZoomInOut::OnUpdate() {
    if (!cam) return;
    if (bZoomIn || bZoomOut) {
        // The rate itself grows while a button is held, so the value climbs faster the longer the
        // press lasts.
        fAccelerate += 0.1f * Time::DeltaTime();
        fZoomValue += fAccelerate * Time::DeltaTime();
        // At the limit for the pressed direction the text is not refreshed.
        if (bZoomIn ? cam->fieldOfView <= fFovMin : cam->fieldOfView >= fFovMax) return;
    }
    FovUpdate();
}

void CameraZoomInOut::FovUpdate() { fov->SetText("Fov : " + FormatNumber(cam->fieldOfView)); }

void CameraZoomInOut::OnPointerDown(const PointerEvent& event) {
    // A hit on something inside the button, such as its label, counts too. Unset buttons and
    // presses on nothing give false.
    const auto isHit = [&](const Ref<SceneObject>& button) {
        return button && event.hit && event.hit->IsChildOf(button);
    };
    // Or-ed in, so a second press elsewhere does not cancel a button that is already held.
    bZoomIn |= isHit(ZoomIn);
    bZoomOut |= isHit(ZoomOut);
    bInc |= isHit(DistanceInc);
    bDec |= isHit(DistanceDec);
}

// Restores the starting values from the header and drops all four flags, whichever button was let
// go.
void CameraZoomInOut::OnPointerUp(const PointerEvent&) {
    fZoomValue = 0.3f;
    fAccelerate = 0.001f;
    bZoomIn = bZoomOut = bInc = bDec = false;
}

void ChangeCameraPosition::ChangeCam() {
    // Without an interface the stage chosen earlier is kept.
    if (battleUI) curBattleStage = battleUI->battleStage();
}
