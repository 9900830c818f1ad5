#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

class ActorData;
class ActorSlot;
struct BattleActorData;
struct BattleActorDataGroup;

// A fixed row of slots for a team. It marks no leader.
class BattleActorSlotGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const std::vector<Shared<ActorData>>& _actor_array);  // only with an entry for each slot
    // `_only_valid_serial`: the owned heroes that the entries stand for. `_is_dead`: marks the fallen.
    void Init(const BattleActorDataGroup& _group, bool _only_valid_serial, bool _is_dead);
    void Clear();
    static void SetDeadImage(const BattleActorData& _actor_data, const Ref<ActorSlot>& _slot);
    void SetRaycast(bool _is_raycast);  // whether the slots with a canvas group take touches

    // -1: not here.
    int32_t GetSlotIndex(const Ref<ActorSlot>& _slot) const;
    int32_t GetSlotIndex(int32_t _actor_id) const;
    int32_t GetSlotIndex(const Shared<ActorData>& _data) const;
    int32_t GetSlotIndex(const Ref<SceneObject>& _game_obj) const;  // of a background

    static bool FindLeaderSkillActor(const Shared<ActorData>&) { return false; }
    void SetLeaderSkill(const std::vector<Shared<ActorData>>& /*_actor_array*/) {}
    void GetLeaderSkillID(int32_t& _front, int32_t& _back) const { _front = _back = 0; }

    std::vector<Ref<ActorSlot>> actorSlotArray;
    std::vector<Ref<SceneObject>> slotBGArray;
    int32_t index = 0;
    int32_t leaderSkillIndex = 0;
};
