// Takes the place of bodies that are still being written; the linker prefers theirs. To be removed with them.
#include "engine/RoutineScheduler.h"
#include "engine/Transform.h"

#define STAND_IN __attribute__((weak))

asm(".weak _ZTVN6engine9TransformE\n.weak _ZTIN6engine9TransformE\n.weak _ZTSN6engine9TransformE");

namespace engine {

STAND_IN const TypeInfo& Transform::StaticType() {
    static const TypeInfo info = detail::ObjectType<Transform>("Transform", &Component::StaticType(), {}, {});
    return info;
}
STAND_IN void Transform::StoreLocalPosition(const Vector3& value) { position = value; }
STAND_IN Transform::Placement Transform::GetWorldPlacement() const { return {position, rotation, scale}; }
STAND_IN void Transform::SetWorldPlacement(const Placement& placement) {
    position = placement.position;
    rotation = placement.rotation;
    scale = placement.scale;
}
STAND_IN void Transform::MarkMoved() {}

STAND_IN void RoutineScheduler::ResumeFixedStep() {}
STAND_IN void RoutineScheduler::ResumeFrame() {}
STAND_IN void RoutineScheduler::ResumeEndOfFrame() {}
STAND_IN void RoutineScheduler::EndRoutinesOf(Component&) {}
STAND_IN void RoutineScheduler::EndAll() {}

}  // namespace engine
