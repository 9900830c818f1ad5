#include "battle/flow/stages/StandingActors.h"

#include "battle/actor/Actor.h"

StandingActors::Iterator& StandingActors::Iterator::operator++() {
    ++_index;
    SkipFallen();
    return *this;
}

void StandingActors::Iterator::SkipFallen() {
    while (_index < _list->size() && !Stands((*_list)[_index])) ++_index;
}
