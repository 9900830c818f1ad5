#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class LayoutGroup;
}

class ActorData;
class ActorSlotUI;
class LocalizeString;
struct ProgramSkillScript;

// Heroes side by side, with a line for what the leader gives to the team. Empty places are left out.
class ActorSlotScroll : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const std::vector<Shared<ActorData>>& actorData);
    void Clear();
    void Refresh(const std::vector<Shared<ActorData>>& actordata);  // in the slots that are there
    void OnChangedLeader(uint64_t newLeader);
    void OnSlotClick(Ref<ActorSlotUI> slot);  // to the hero's window, by way of the lobby
    static DataRef<ProgramSkillScript> GetLeaderSkill(const Shared<ActorData>& hero);
    void SetLeaderSkillDesc(const std::string& text);

    Ref<SceneObject> content;
    Ref<SceneObject> tempActorSlot;
    Ref<LayoutGroup> grid;
    Ref<LocalizeString> leaderSkillDesc;
    std::vector<Ref<ActorSlotUI>> actorSlotList;
};
