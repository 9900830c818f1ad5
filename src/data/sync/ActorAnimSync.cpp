#include "data/sync/ActorAnimSync.h"

#include <unordered_map>

#include "engine/text/Utf.h"

DataRows<AnimEvent> ActorAnimSync::GetAllAnimEvents() const {
    DataRows<AnimEvent> all;
    for (const auto& [type, events] : _eventInfoDic)
        for (const AnimEvent& event : events) all.push_back(DataRef<AnimEvent>(&event));
    return all;
}

int32_t ActorAnimSync::HashOf(std::string_view name) {
    uint32_t hash = 0;
    for (const char16_t unit : ToUtf16(name)) hash = hash * 31 + unit;
    return static_cast<int32_t>(hash);
}

ANIM_STATE ActorAnimSync::GetAnimState(int32_t hashcode) {
    static const auto states = [] {
        std::unordered_map<int32_t, ANIM_STATE> byHash;
        for (const EnumMember& member : TypeOf<ANIM_STATE>().members)
            if (member.value != ToInt(ANIM_STATE::END))
                byHash.emplace(HashOf(member.name), static_cast<ANIM_STATE>(member.value));
        return byHash;
    }();
    const auto found = states.find(hashcode);
    return found == states.end() ? ANIM_STATE::IDLE : found->second;
}

int32_t ActorAnimSync::GetAnimSyncID(ANIM_STATE state, int32_t runeSkillID) {
    return ToInt(state) + (AnimState::IsSkillState(state) ? runeSkillID * SYNC_RUNESKILL_BASE_ID : 0);
}

ANIM_STATE ActorAnimSync::GetSkillAnimState(GDE_SkillType skillType, int32_t skillAniID) {
    std::string name;
    switch (skillType) {
        case GDE_SkillType::Active:
        case GDE_SkillType::Auto:
        case GDE_SkillType::Ultimate: name = "SKILL_"; break;
        case GDE_SkillType::Attack: name = "ATTACK_"; break;
        default: return ANIM_STATE::IDLE;
    }
    return skillAniID == 0 ? ANIM_STATE::END : GetAnimState(HashOf(name + std::to_string(skillAniID)));
}
