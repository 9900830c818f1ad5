#include "lobby/KeepViewWidth.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Math.h"
#include "engine/space/Camera.h"

DESCRIBE_COMPONENT(KeepViewWidth, Component, FIELDS(fieldOfView))

void KeepViewWidth::OnLateUpdate() {
    const Ref<Camera> camera = GetComponent<Camera>();
    const float widening = std::max(16.0f / 9 / camera->GetAspect(), 1.0f);
    const float halfHeight = std::tan(fieldOfView / 2 * Math::degreesToRadians) * widening;
    camera->fieldOfView = 2 * std::atan(halfHeight) / Math::degreesToRadians;
}
