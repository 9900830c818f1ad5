/*
 * Falls back to the caller's default when a text holds no number, and changes scene objects and
 * routines in place. The parsers all rest on ParseNumber. StartProcess and StopProcess work on a
 * handle the caller owns, where null means that no routine is held.
 */
#include "core/util/ExtendUtility.h"

#include "core/util/ExtendMath.h"
#include "engine/text/ParseNumber.h"
#include "engine/world/Transform.h"

int32_t ExtendUtility::ParseInt(std::string_view inputValue, int32_t defaultValue) {
    return ParseNumber<int32_t>(inputValue).value_or(defaultValue);
}

int32_t ExtendUtility::TryParseInt(std::string_view inputValue, int32_t defaultValue) {
    return ParseNumber<int32_t>(inputValue).value_or(defaultValue);
}

float ExtendUtility::ParseFloat(std::string_view inputValue, float defaultValue) {
    return ParseNumber<float>(inputValue).value_or(defaultValue);
}

uint64_t ExtendUtility::ParseULong(std::string_view inputValue, uint64_t defaultValue) {
    return ParseNumber<uint64_t>(inputValue).value_or(defaultValue);
}

bool ExtendUtility::ConvertStringIntToBool(std::string_view inputValue, bool defaultValue) {
    // Only 1 is true: "2" gives false even when the default is true.
    return ParseInt(inputValue, defaultValue ? 1 : 0) == 1;
}

void ExtendUtility::SetLayerRecursively(const Ref<SceneObject>& obj, int32_t newLayer) {
    if (!obj) return;
    obj->layer = newLayer;
    // Goes depth first through all descendants, overwriting layers they had of their own.
    for (const Ref<SceneObject>& child : obj->GetChildren()) SetLayerRecursively(child, newLayer);
}

void ExtendUtility::SetDefaultScale(Transform& trans) { trans.SetLocalScale(Vector3::one); }

void ExtendUtility::ClampMove3D(Transform& tr, const Vector3& move, const Vector3& min, const Vector3& max) {
    const Vector3 moved = tr.GetPosition() + move;
    tr.SetPosition({ExtendMath::Clamp(moved.x, min.x, max.x), ExtendMath::Clamp(moved.y, min.y, max.y),
                    ExtendMath::Clamp(moved.z, min.z, max.z)});
}

void ExtendUtility::StartProcess(const Ref<Component>& _component, Routine _func, RoutineHandle& _result) {
    // Must come first, while _result still holds the old routine.
    StopProcess(_component, _result);
    _component->StartRoutine(_result, std::move(_func));
}

void ExtendUtility::StopProcess(const Ref<Component>& _component, RoutineHandle& _result) {
    // Returns before _component is touched, so stopping twice does no harm.
    if (!_result) return;
    _component->StopRoutine(_result);
    _result = nullptr;
}
