#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"

class ActorSkillData;

// Skills by their id. Walks go in the order in which they came, but a newcomer takes the place that was freed
// last: the order decides which active skills enter the deck and which upgrade has the last word.
class ActorSkillMap {
public:
    using Skill = Shared<ActorSkillData>;

    bool Add(const Skill& skill);  // false, and nothing changes, when its id is there
    void Remove(int32_t skillID);
    void Clear();
    Skill Find(int32_t skillID) const;
    std::vector<Skill> All() const;

private:
    std::vector<Skill> places;  // free ones are empty
    std::vector<size_t> freed;
};
