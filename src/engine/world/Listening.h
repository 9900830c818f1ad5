#pragma once

#include "engine/world/Callback.h"

namespace engine {

// Subscriptions that end together: at End, or with this object. It holds on to no event, so an event may go
// first; the events drop what has ended as they drop listeners whose target is destroyed.
class Listening {
public:
    Listening() = default;
    Listening(const Listening&) = delete;
    Listening& operator=(const Listening&) = delete;
    ~Listening() { End(); }

    template <class AnyEvent> void Add(AnyEvent& event, typename AnyEvent::Listener listener) {
        event.Add(Bind(Term(), [listener = std::move(listener)](const auto&... args) { listener(args...); }));
    }
    void End();

private:
    Ref<Object> Term();

    Ref<Object> term;  // what the events take for the target of these listeners
};

}  // namespace engine
