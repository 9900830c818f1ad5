#pragma once

#include <memory>
#include <vector>

#include "engine/platform/Log.h"
#include "engine/world/Callback.h"

namespace engine {

namespace detail {
// Logs the exception that is being handled. `listener` is nullptr unless it is a scene-bound one.
void LogListenerException(const Object* listener);
}  // namespace detail

// A list of listeners, called in the order in which they subscribed. Raising walks the list as it stood
// when the raise began: a listener removed meanwhile is still called, one added is not. Listeners whose
// target is destroyed are skipped and dropped, and do not count. A listener that throws is logged and ends
// only its own call. Copying an event copies the list; assigning replaces it.
template <class... Args> class Event {
public:
    using Listener = Callback<void(Args...)>;

    void Add(Listener listener);            // the same one may be added several times
    void Remove(const Listener& listener);  // takes the one that was added last off; unknown ones are ignored
    void Clear() { listeners = nullptr; }
    bool HasListeners() const;  // that are alive

    void Raise(Args... args) const;

private:
    using List = std::vector<Listener>;
    List& OwnList();  // a list that no running raise and no copy of this event shares

    std::shared_ptr<List> listeners;
};

// One operation that a scene file bound to a widget's event. It passes the event's own value on, a fixed
// argument, or nothing.
struct SceneBinding {
    enum class Argument : uint8_t { None, Fixed, FromEvent };

    Ref<Object> target;
    const OperationInfo* operation = nullptr;
    Argument argument = Argument::None;
    std::shared_ptr<const void> fixed;  // of the operation's argument type
};

class SceneEventBase {
public:
    // Marks the class for type descriptions.
    void IsSceneEvent() const {}

    std::vector<SceneBinding> bindings;
    bool bindingsEnabled = true;

protected:
    // `value` is what the event reports, or nullptr.
    void CallBindings(const void* value) const;
};

// The event of a widget or clip: first the bindings made in the scene, then the listeners added by code.
// Clear drops only the latter; assign SceneEvent() to be rid of both.
template <class... Args>
requires(sizeof...(Args) <= 1) class SceneEvent : public SceneEventBase {
public:
    using Listener = Callback<void(Args...)>;

    static TypeGetter Argument() {
        if constexpr (sizeof...(Args) == 1)
            return &TypeOf<std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Args...>>>>;
        else
            return nullptr;
    }

    void Add(Listener listener) { listeners.Add(std::move(listener)); }
    void Remove(const Listener& listener) { listeners.Remove(listener); }
    void Clear() { listeners.Clear(); }

    void Raise(Args... args) const {
        const Event<Args...> current = listeners;  // a binding may replace or destroy this event
        if constexpr (sizeof...(Args) == 1)
            CallBindings(&std::get<0>(std::tie(args...)));
        else
            CallBindings(nullptr);
        current.Raise(args...);
    }

private:
    Event<Args...> listeners;
};

template <class... Args> typename Event<Args...>::List& Event<Args...>::OwnList() {
    if (!listeners)
        listeners = std::make_shared<List>();
    else if (listeners.use_count() > 1)
        listeners = std::make_shared<List>(*listeners);
    return *listeners;
}

template <class... Args> void Event<Args...>::Add(Listener listener) {
    if (!listener) return;
    List& own = OwnList();
    if (own.size() == own.capacity()) std::erase_if(own, [](const Listener& old) { return !old; });
    own.push_back(std::move(listener));
}

template <class... Args> void Event<Args...>::Remove(const Listener& listener) {
    if (!listeners) return;
    List& own = OwnList();
    for (size_t i = own.size(); i-- > 0;) {
        if (own[i] == listener) {
            own.erase(own.begin() + static_cast<ptrdiff_t>(i));
            return;
        }
    }
}

template <class... Args> bool Event<Args...>::HasListeners() const {
    if (!listeners) return false;
    for (const Listener& listener : *listeners)
        if (listener) return true;
    return false;
}

template <class... Args> void Event<Args...>::Raise(Args... args) const {
    const std::shared_ptr<List> snapshot = listeners;
    if (!snapshot) return;
    for (const Listener& listener : *snapshot) {
        if (!listener) continue;
        try {
            listener.CallInPlace(args...);
        } catch (...) {
            detail::LogListenerException(listener.id == 0 ? nullptr
                                                          : static_cast<const Object*>(listener.self));
        }
    }
}

}  // namespace engine
