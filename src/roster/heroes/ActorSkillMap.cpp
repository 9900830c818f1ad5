/*
 * Keeps skills in places that do not shift: removal empties a place and notes its index for a
 * later Add, and searches skip the empty ones.
 */
#include "roster/heroes/ActorSkillMap.h"

#include <algorithm>

#include "roster/heroes/ActorSkillData.h"

bool ActorSkillMap::Add(const Skill& skill) {
    if (Find(skill->GetSkillID())) return false;
    // After places 0 and then 1 are freed, the next skill goes to 1 and the one after it to 0.
    if (freed.empty()) {
        places.push_back(skill);
    } else {
        places[freed.back()] = skill;
        freed.pop_back();
    }
    return true;
}

void ActorSkillMap::Remove(int32_t skillID) {
    const Skill skill = Find(skillID);
    if (!skill) return;
    const auto place = std::ranges::find(places, skill);
    *place = nullptr;
    freed.push_back(static_cast<size_t>(place - places.begin()));
}

void ActorSkillMap::Clear() {
    places.clear();
    // Old indexes would point past the end of the emptied list.
    freed.clear();
}

ActorSkillMap::Skill ActorSkillMap::Find(int32_t skillID) const {
    for (const Skill& skill : places)
        if (skill && skill->GetSkillID() == skillID) return skill;
    return {};
}

std::vector<ActorSkillMap::Skill> ActorSkillMap::All() const {
    std::vector<Skill> all;
    std::ranges::copy_if(places, std::back_inserter(all), [](const Skill& skill) { return bool(skill); });
    return all;
}
