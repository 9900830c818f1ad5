/*
 * Copies a tree in two passes. MakeTree and MakeComponent first create each object and pair it
 * with its source; only then does CopyFields run over the component pairs, because a reference can
 * be redirected only once its target has a counterpart. What it does per type is a plan, a flat
 * list of steps built from the type description and kept for the life of the program. The pairs
 * and shared copies are not cleared after a Copy, so each Copy needs a copier of its own.
 */
#include "engine/world/ObjectCopier.h"

#include <cstring>
#include <memory>
#include <unordered_map>

#include "engine/platform/Log.h"
#include "engine/world/Event.h"
#include "engine/world/ObjectMemory.h"
#include "engine/world/Transform.h"
#include "engine/world/World.h"

namespace engine {

struct ObjectCopier::Step {
    // The order matters: AddSteps takes everything up to Bytes for plain memory that can be
    // merged.
    enum class Kind : uint8_t { FourBytes, EightBytes, Bytes, Text, Value, Reference, List, Shared, Event };

    Kind kind;
    uint32_t offset;
    uint32_t size;  // of Bytes
    const TypeInfo* type;
    const Plan* element;  // of List and Shared
};

struct ObjectCopier::Plan {
    std::vector<Step> steps;
};

// A pointer of any Shared type.
struct ObjectCopier::SharedCopy {
    // Builds an empty pointer in the storage and assigns the given one to it, so the copied record
    // has an owner here as well.
    SharedCopy(const void* source, const TypeInfo& type, const void* pointer) : source(source), type(&type) {
        type.value.construct(storage);
        type.value.assign(storage, pointer);
    }
    // Shares the record instead of taking it over; the other one still destroys its own pointer.
    // This is what runs when the vector grows.
    SharedCopy(SharedCopy&& other) noexcept : SharedCopy(other.source, *other.type, other.storage) {}
    ~SharedCopy() { type->value.destroy(storage); }

    const void* source;
    const TypeInfo* type;
    alignas(Shared<int>) char storage[sizeof(Shared<int>)];
};

namespace {

// Every Ref looks the same, whatever its type.
static_assert(std::is_trivially_copyable_v<Ref<Object>> && sizeof(Ref<Object>) == sizeof(Ref<Component>));

}  // namespace

// ---- Plans ----

const ObjectCopier::Plan& ObjectCopier::PlanOf(const TypeInfo& type) {
    // Steps keep the addresses of other plans, so each plan lives in its own allocation and does
    // not move when the map grows.
    static std::unordered_map<const TypeInfo*, std::unique_ptr<Plan>> plans;
    std::unique_ptr<Plan>& plan = plans[&type];
    if (plan == nullptr) {
        // Stored before its steps are added: a type that leads back to itself then finds this
        // unfinished plan and points at it, where it would otherwise recurse without end.
        plan = std::make_unique<Plan>();
        Plan& made = *plan;  // a record may hold pointers to its own type
        AddSteps(made, type, 0);
        return made;
    }
    return *plan;
}

void ObjectCopier::AddSteps(Plan& plan, const TypeInfo& type, size_t offset) {
    // Kinds that have no case below stay a Value and are copied by the type's own assign.
    Step step{Step::Kind::Value, static_cast<uint32_t>(offset), static_cast<uint32_t>(type.size), &type,
              nullptr};
    switch (type.kind) {
        case TypeKind::Record:
            // Fields of nested records land in the same plan with their offsets added up, so they
            // can merge with their neighbours.
            for (const FieldInfo* field : type.AllFields())
                AddSteps(plan, field->type(), offset + field->offset);
            return;
        case TypeKind::Bool:
        case TypeKind::Integer:
        case TypeKind::Float:
        case TypeKind::Enum: {
            step.kind = Step::Kind::Bytes;
            // Joins plain fields that touch. Three floats at 8, 12 and 16 become FourBytes at 8,
            // then EightBytes at 8, then Bytes at 8 with size 12. A gap keeps them apart: a
            // one-byte field at 0 does not join one at 4.
            if (!plan.steps.empty()) {
                Step& last = plan.steps.back();
                const bool isPlain = last.kind <= Step::Kind::Bytes;
                if (isPlain && last.offset + last.size == step.offset) {
                    step.offset = last.offset;
                    step.size += last.size;
                    plan.steps.pop_back();
                }
            }
            if (step.size == 4) step.kind = Step::Kind::FourBytes;
            if (step.size == 8) step.kind = Step::Kind::EightBytes;
            break;
        }
        case TypeKind::Text: step.kind = Step::Kind::Text; break;
        case TypeKind::Reference: step.kind = Step::Kind::Reference; break;
        case TypeKind::Event: step.kind = Step::Kind::Event; break;
        case TypeKind::List: {
            const TypeKind element = type.element().kind;
            if (element <= TypeKind::Enum) break;  // a plain value as a whole
            step.kind = Step::Kind::List;
            // Offsets in an element's plan count from the start of that element, so one plan
            // serves all elements of the list.
            step.element = &PlanOf(type.element());
            break;
        }
        case TypeKind::Pointer:
            step.kind = Step::Kind::Shared;
            step.element = &PlanOf(type.element());
            break;
    }
    plan.steps.push_back(step);
}

// ---- Objects and components ----

ObjectCopier::ObjectCopier() = default;
ObjectCopier::~ObjectCopier() = default;

SceneObject* ObjectCopier::Copy(const SceneObject& source, SceneObject* parent, Scene* scene) {
    SceneObject* const copy = MakeTree(source, parent, scene);
    // Pairs without a plan are scene objects, whose own fields MakeTree has already set.
    for (const Pair& pair : pairs)
        if (pair.plan != nullptr) CopyFields(*pair.plan, pair.source, pair.copy);
    // Comes after the fields, since copying them has just overwritten the state of the transform.
    copy->transform->MarkMoved();
    for (const Pair& pair : pairs) {
        if (pair.plan != nullptr) continue;
        SceneObject& object = static_cast<SceneObject&>(*pair.copy);
        if (!object.children.empty()) World::TellChildrenChanged(object);
    }
    return copy;
}

SceneObject* ObjectCopier::MakeTree(const SceneObject& source, SceneObject* parent, Scene* scene) {
    SceneObject* const object = new SceneObject;
    // Only the first call sets it; the calls for children find it set.
    if (root == nullptr) root = object;
    object->name = source.name;
    object->tag = source.tag;
    object->layer = source.layer;
    object->hasRect = source.hasRect;
    object->activeSelf = source.activeSelf;
    World::Place(*object, parent, scene);
    Remember(source, *object, nullptr);

    object->components.reserve(source.components.size());
    for (const Component* component : source.components) MakeComponent(*component, *object);
    object->children.reserve(source.children.size());
    // If the parent lies inside the source, the new root can turn up among the children being
    // walked. Passing over it keeps the copy from copying itself again and again.
    for (const SceneObject* child : source.children)
        if (child != root && !child->ending) MakeTree(*child, object, nullptr);
    return object;
}

void ObjectCopier::MakeComponent(const Component& source, SceneObject& object) {
    if (source.ending) return;
    const TypeInfo& type = source.GetType();
    // A class without a description of its own reports that of its base, and create would then
    // make an object of the base class. Such a component is logged and left out; the rest of the
    // object is still copied.
    if (type.create == nullptr || *type.cppType != typeid(source)) {
        Log::Error("a copy of \"" + object.name + "\" lacks a component without a description: its base is " +
                   std::string(type.name));
        return;
    }
    Component* const copy = static_cast<Component*>(type.create());
    copy->enabled = source.enabled;
    copy->updateHooks = source.updateHooks;
    // The first component copied becomes the transform by an unchecked cast, so the components of
    // a scene object must begin with its Transform.
    if (object.transform == nullptr) object.transform = static_cast<Transform*>(copy);
    World::Attach(object, copy);
    Remember(source, *copy, &PlanOf(type));
}

void ObjectCopier::Remember(const Object& source, Object& copy, const Plan* plan) {
    // Written into the source's header, where it remains after the copy. The field has 24 bits, so
    // it can tell apart 16,777,216 pairs.
    ObjectMemory::HeaderOf(&source).copyIndex = static_cast<uint32_t>(pairs.size());
    pairs.push_back({&source, &copy, plan});
}

// The index may be left from an earlier copy, so it counts only if it is in range and that pair
// names this very object. With 3 pairs, an outside object that still carries index 5 is returned
// as it is, and so is one with index 1 if pair 1 has another source.
Object* ObjectCopier::CounterpartOf(Object* object) const {
    const uint32_t index = ObjectMemory::HeaderOf(object).copyIndex;
    return index < pairs.size() && pairs[index].source == object ? pairs[index].copy : object;
}

// ---- Fields ----

void ObjectCopier::CopyFields(const Plan& plan, const void* from, void* to) {
    for (const Step& step : plan.steps) {
        const char* const source = static_cast<const char*>(from) + step.offset;
        char* const target = static_cast<char*>(to) + step.offset;
        switch (step.kind) {
            case Step::Kind::FourBytes: std::memcpy(target, source, 4); break;
            case Step::Kind::EightBytes: std::memcpy(target, source, 8); break;
            case Step::Kind::Bytes: std::memcpy(target, source, step.size); break;
            case Step::Kind::Text:
                *reinterpret_cast<std::string*>(target) = *reinterpret_cast<const std::string*>(source);
                break;
            case Step::Kind::Value: step.type->value.assign(target, source); break;
            case Step::Kind::Reference: CopyReference(source, target); break;
            case Step::Kind::List: CopyList(step, source, target); break;
            case Step::Kind::Shared: CopyShared(step, source, target); break;
            case Step::Kind::Event: CopyBindings(step, source, target); break;
        }
    }
}

void ObjectCopier::CopyReference(const void* from, void* to) const {
    Ref<Object> reference;
    // The field is a Ref to some other type, so its bytes are moved through a Ref<Object>. An
    // empty one goes over unchanged, with its old identity.
    std::memcpy(&reference, from, sizeof reference);
    if (Object* target = reference.Get()) reference = Ref<Object>(CounterpartOf(target));
    std::memcpy(to, &reference, sizeof reference);
}

void ObjectCopier::CopyList(const Step& step, const void* from, void* to) {
    const ListOperations& list = step.type->list;
    const size_t count = list.count(from);
    // A list that can't be cleared or appended to is overwritten element by element, by index.
    if (list.clear != nullptr) list.clear(to);
    for (size_t i = 0; i < count; ++i) {
        const void* const source = list.at(const_cast<void*>(from), i);
        CopyFields(*step.element, source, list.append != nullptr ? list.append(to) : list.at(to, i));
    }
}

void ObjectCopier::CopyShared(const Step& step, const void* from, void* to) {
    const TypeInfo& type = *step.type;
    const void* const source = type.pointer.get(from);
    if (source == nullptr) {
        type.pointer.reset(to);
        return;
    }
    for (const SharedCopy& copy : sharedCopies) {
        // The type has to match too, because the stored pointer is assigned by the operations of
        // its own type.
        if (copy.source != source || copy.type != &type) continue;
        type.value.assign(to, copy.storage);
        return;
    }
    void* const made = type.pointer.make(to);
    // Noted before its fields are copied, so that a record that points back to itself meets this
    // entry and gets the same copy instead of recursing for ever.
    sharedCopies.emplace_back(source, type, to);
    CopyFields(*step.element, source, made);
}

// Takes over the scene's bindings and their switch; listeners added by code stay behind with the
// source.
void ObjectCopier::CopyBindings(const Step& step, const void* from, void* to) {
    const SceneEventBase& source = *step.type->event(const_cast<void*>(from));
    SceneEventBase& target = *step.type->event(to);
    target.bindingsEnabled = source.bindingsEnabled;
    target.bindings = source.bindings;
    for (SceneBinding& binding : target.bindings) {
        if (Object* object = binding.target.Get()) binding.target = Ref<Object>(CounterpartOf(object));
        if (!binding.fixed) continue;
        const TypeInfo& argument = binding.operation->argument();
        if (argument.kind <= TypeKind::Enum) continue;  // names no object, and all copies share it
        // The argument may name objects of the copied tree, so it gets a value of its own with
        // redirected references. Writing into the old one would change the source's binding, which
        // shares it.
        const std::shared_ptr<void> fixed = detail::MakeSharedValue(argument);
        CopyFields(PlanOf(argument), binding.fixed.get(), fixed.get());
        binding.fixed = fixed;
    }
}

}  // namespace engine
