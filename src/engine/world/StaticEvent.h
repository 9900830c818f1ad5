#pragma once

#include "engine/world/Event.h"
#include "engine/world/Lasting.h"

namespace engine {

// An event that belongs to a class and not to one object. It outlives restarts of the game, so whoever listens must
// stop listening; tests begin without listeners.
template <class... Args> class StaticEvent final : public Event<Args...>, private LastingState {
    void Reset() override { Event<Args...>::Clear(); }
};

}  // namespace engine
