#pragma once

#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/world/Routine.h"
#include "engine/world/Scene.h"
#include "engine/world/Type.h"

namespace engine {
struct Vector3;
}

// Reads numbers and names out of texts, each with the value to take when the text is empty or wrong; and
// small helpers around lists, scene objects and routines.
struct ExtendUtility {
    // Spaces around and a sign are allowed. Numbers have a "." whatever the device is set to.
    static int32_t ParseInt(std::string_view inputValue, int32_t defaultValue);
    static int32_t TryParseInt(std::string_view inputValue, int32_t defaultValue);
    static float ParseFloat(std::string_view inputValue, float defaultValue);
    static uint64_t ParseULong(std::string_view inputValue, uint64_t defaultValue);
    static bool ConvertStringIntToBool(std::string_view inputValue, bool defaultValue);

    // The exact name of a member, never its number.
    template <class E> static bool IsDefinedEnum(std::string_view find_value) {
        return TypeOf<E>().FindMember(find_value) != nullptr;
    }
    template <class E> static E ParseEnum(std::string_view parseString, E defaultValue) {
        const EnumMember* member = TypeOf<E>().FindMember(parseString);
        return member == nullptr ? defaultValue : static_cast<E>(member->value);
    }

    // The very object, not an equal one; -1 when it is not there.
    template <class Item>
    static int32_t GetDataIndexInList(const Item& _src, const std::vector<Item>& _targetlist) {
        if (!_src) return -1;
        for (size_t i = 0; i < _targetlist.size(); ++i)
            if (_targetlist[i] == _src) return static_cast<int32_t>(i);
        return -1;
    }
    template <class Item> static bool IsExistsInList(const Item& _src, const std::vector<Item>& _targetlist) {
        return GetDataIndexInList(_src, _targetlist) >= 0;
    }

    // Active objects only, by exact name; empty when there is none.
    template <class T>
    static Ref<T> FindComponentInChildren(const Ref<SceneObject>& obj, std::string_view objName) {
        for (const Ref<T>& found : obj->GetComponentsInChildren<T>())
            if (found->GetName() == objName) return found;
        return nullptr;
    }
    template <class T> static Ref<T> FindComponentInScene(std::string_view objName) {
        const Ref<SceneObject> object = Scenes::FindObject(objName);
        return object ? object->GetComponent<T>() : Ref<T>();
    }

    static void SetLayerRecursively(const Ref<SceneObject>& obj, int32_t newLayer);
    static void SetDefaultScale(Transform& trans);
    static void ClampMove3D(Transform& tr, const Vector3& move, const Vector3& min, const Vector3& max);

    // Takes the place of the routine that `_result` holds.
    static void StartProcess(const Ref<Component>& _component, Routine _func, RoutineHandle& _result);
    static void StopProcess(const Ref<Component>& _component, RoutineHandle& _result);
};
