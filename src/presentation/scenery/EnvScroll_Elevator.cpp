#include "presentation/scenery/EnvScroll_Elevator.h"

#include "engine/ui/WidgetAnimator.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(EnvScroll_Elevator, Component, FIELDS(), OPERATIONS(OnStartPrepareAni))
DESCRIBE_COMPONENT(EnvScroll_ElevatorObject, Component, FIELDS(startPosY, endPosY),
                   OPERATIONS(SetPosY, SetRatio))

void EnvScroll_Elevator::OnStartPrepareAni() {
    if (!_ani) _ani = GetComponent<WidgetAnimator>();
    if (_ani) _ani->SetTrigger("PlayAni");
}

void EnvScroll_ElevatorObject::OnCreate() {
    _interval =
        endPosY > 0 && endPosY < startPosY ? startPosY - endPosY : std::fabs(startPosY) + std::fabs(endPosY);
}

void EnvScroll_ElevatorObject::SetPosY(float y) {
    const Vector3 at = GetTransform().GetLocalPosition();
    GetTransform().SetLocalPosition({at.x, y, at.z});
}

bool EnvScroll_ElevatorObject::IsSameEndPosY() const {
    return GetTransform().GetLocalPosition().y <= endPosY;
}
