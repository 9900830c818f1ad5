/*
 * Keeps the living LastingStates in one list that is itself never deleted, so those destroyed at
 * program exit can still take themselves out.
 */
#include "engine/world/Lasting.h"

#include <vector>

namespace engine {

namespace {

std::vector<LastingState*>& All() {
    static auto* const all = new std::vector<LastingState*>;
    return *all;
}

}  // namespace

LastingState::LastingState() { All().push_back(this); }
LastingState::~LastingState() { std::erase(All(), this); }

void LastingState::ResetAll() {
    for (LastingState* state : All()) state->Reset();
}

}  // namespace engine
