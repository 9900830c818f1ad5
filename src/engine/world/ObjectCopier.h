#pragma once

#include <cstdint>
#include <vector>

#include "engine/world/SceneObject.h"

namespace engine {

// Copies a scene object with all below it: first the objects and components, so that each has its counterpart,
// then the described fields. What to do for the fields of a type is worked out once and kept.
class ObjectCopier {
public:
    ObjectCopier();
    ~ObjectCopier();
    ObjectCopier(const ObjectCopier&) = delete;

    // Stands in its place, under `parent` or as a root of `scene`, and sleeps.
    SceneObject* Copy(const SceneObject& source, SceneObject* parent, Scene* scene);

private:
    struct Plan;
    struct Step;
    struct Pair {
        const Object* source;
        Object* copy;
        const Plan* plan;  // nullptr for scene objects
    };
    struct SharedCopy;

    static const Plan& PlanOf(const TypeInfo& type);
    static void AddSteps(Plan& plan, const TypeInfo& type, size_t offset);

    SceneObject* MakeTree(const SceneObject& source, SceneObject* parent, Scene* scene);
    void MakeComponent(const Component& source, SceneObject& object);
    void Remember(const Object& source, Object& copy, const Plan* plan);
    Object* CounterpartOf(Object* object) const;

    void CopyFields(const Plan& plan, const void* from, void* to);
    void CopyReference(const void* from, void* to) const;
    void CopyList(const Step& step, const void* from, void* to);
    void CopyShared(const Step& step, const void* from, void* to);
    void CopyBindings(const Step& step, const void* from, void* to);

    std::vector<Pair> pairs;
    std::vector<SharedCopy> sharedCopies;  // so that what was one record stays one
    const SceneObject* root = nullptr;
};

}  // namespace engine
