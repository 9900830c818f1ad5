#include "engine/world/Event.h"

#include "engine/world/Component.h"

namespace engine {

namespace {

// "ShopWindow of "main window"", for the log. A destroyed object still knows its type during the call.
std::string Describe(const Object& object) {
    std::string text(object.GetType().name);
    if (const auto* component = dynamic_cast<const Component*>(&object))
        if (const Ref<SceneObject> owner = component->GetObject()) text += " of \"" + owner->name + "\"";
    return text;
}

void Call(const SceneBinding& binding, const void* value) {
    const OperationInfo& operation = *binding.operation;
    const void* argument = binding.argument == SceneBinding::Argument::Fixed       ? binding.fixed.get()
                           : binding.argument == SceneBinding::Argument::FromEvent ? value
                                                                                   : nullptr;
    if (operation.argument != nullptr && argument == nullptr) {
        Log::Error("the scene binds " + Describe(*binding.target) + "." + std::string(operation.name) +
                   " without the argument that it takes");
        return;
    }
    operation.call(*binding.target, argument);
}

}  // namespace

void detail::LogListenerException(const Object* listener) {
    Log::CurrentException(listener == nullptr ? "event listener" : "event listener " + Describe(*listener));
}

void SceneEventBase::CallBindings(const void* value) const {
    if (!bindingsEnabled) return;
    const std::vector<SceneBinding> snapshot = bindings;  // a binding may replace or destroy this event
    for (const SceneBinding& binding : snapshot) {
        if (!binding.target || binding.operation == nullptr) continue;
        const Object* const target = binding.target.Get();
        try {
            Call(binding, value);
        } catch (...) {
            detail::LogListenerException(target);
        }
    }
}

}  // namespace engine
