/*
 * Copies a camera's position and rotation into statics that all effect processes share; the camera
 * must not be empty, and its later moves leave the copy unchanged.
 */
#include "presentation/ScreenEffectProcess.h"

#include "engine/Transform.h"
#include "engine/space/Camera.h"

void ScreenEffectProcess::SetDefaultCameraValue(const Ref<Camera>& camera) {
    _defaultCameraPos = camera->GetTransform().GetPosition();
    _defaultCameraRotation = camera->GetTransform().GetRotation();
}
