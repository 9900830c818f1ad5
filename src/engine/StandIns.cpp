// Takes the place of bodies that are still being written; the linker prefers theirs. To be removed with them.
#include "engine/Event.h"

#define STAND_IN __attribute__((weak))

namespace engine {

STAND_IN void SceneEventBase::CallBindings(const void* value) const {
    for (const SceneBinding& at : std::vector<SceneBinding>(bindings))
        if (at.target) at.operation->call(*at.target, at.fixed != nullptr ? at.fixed.get() : value);
}

}  // namespace engine
