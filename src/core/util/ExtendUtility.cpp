#include "core/util/ExtendUtility.h"

#include <charconv>

#include "core/util/ExtendMath.h"
#include "engine/text/Utf.h"
#include "engine/world/Transform.h"

namespace {

template <class T> T Parse(std::string_view text, T otherwise) {
    text = Trimmed(text);
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return otherwise;
    }
    T value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() && !text.empty() ? value : otherwise;
}

}  // namespace

int32_t ExtendUtility::ParseInt(std::string_view inputValue, int32_t defaultValue) {
    return Parse(inputValue, defaultValue);
}

int32_t ExtendUtility::TryParseInt(std::string_view inputValue, int32_t defaultValue) {
    return Parse(inputValue, defaultValue);
}

float ExtendUtility::ParseFloat(std::string_view inputValue, float defaultValue) {
    // Words such as "inf" and "nan" are numbers for the library, but not for whoever writes design text.
    if (inputValue.find_first_of("0123456789") == std::string_view::npos) return defaultValue;
    return Parse(inputValue, defaultValue);
}

uint64_t ExtendUtility::ParseULong(std::string_view inputValue, uint64_t defaultValue) {
    return Parse(inputValue, defaultValue);
}

bool ExtendUtility::ConvertStringIntToBool(std::string_view inputValue, bool defaultValue) {
    return ParseInt(inputValue, defaultValue ? 1 : 0) == 1;
}

void ExtendUtility::SetLayerRecursively(const Ref<SceneObject>& obj, int32_t newLayer) {
    if (!obj) return;
    obj->layer = newLayer;
    for (const Ref<SceneObject>& child : obj->GetChildren()) SetLayerRecursively(child, newLayer);
}

void ExtendUtility::SetDefaultScale(Transform& trans) { trans.SetLocalScale(Vector3::one); }

void ExtendUtility::ClampMove3D(Transform& tr, const Vector3& move, const Vector3& min, const Vector3& max) {
    const Vector3 moved = tr.GetPosition() + move;
    tr.SetPosition({ExtendMath::Clamp(moved.x, min.x, max.x), ExtendMath::Clamp(moved.y, min.y, max.y),
                    ExtendMath::Clamp(moved.z, min.z, max.z)});
}

void ExtendUtility::StartProcess(const Ref<Component>& _component, Routine _func, RoutineHandle& _result) {
    StopProcess(_component, _result);
    _component->StartRoutine(_result, std::move(_func));
}

void ExtendUtility::StopProcess(const Ref<Component>& _component, RoutineHandle& _result) {
    if (!_result) return;
    _component->StopRoutine(_result);
    _result = nullptr;
}
