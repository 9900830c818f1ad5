/*
 * Makes the listeners' target on first use; End buries it, so the Ref reads empty and a later Term
 * makes another.
 */
#include "engine/world/Listening.h"

#include "engine/world/ObjectMemory.h"

namespace engine {

namespace {

class ListeningTerm final : public Object {
    const TypeInfo& GetType() const override { return StaticType(); }
};

}  // namespace

Ref<Object> Listening::Term() {
    if (!term) term = new ListeningTerm();
    return term;
}

void Listening::End() {
    if (term) ObjectMemory::Bury(term.Get());
}

}  // namespace engine
