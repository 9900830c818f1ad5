#pragma once

#include <string>

#include "battle/actor/ActorHandle.h"
#include "battle/combat/EffectTypes.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector3.h"

class AttackInfoAffect;
struct FireEffectInfo;

// Shows the effects that a unit causes: on itself, on its targets, or on the side of a victim that was hit.
class ActorEffect final : public ActorHandle {
public:
    explicit ActorEffect(Actor& owner) : ActorHandle(owner, ActorHandleType::Effect) {}
    bool Init() override;

    // A skill guide becomes the ground mark of the skill in use, as large as its reach.
    void OnFireEffect(const FireEffectInfo& info);

    static std::string GetSkillGuideEffectName(GDE_AreaEffectType area);
    static bool IsFrontEffect(EFFECT_ATTACH_TYPE attachType, float targetRadius);
    static void CreateFrontEffect(const FireEffectInfo& info, const Actor& attacker, Actor& victim);
    static void CreatePosEffect(const FireEffectInfo& info, Actor& victim, const Vector3& position);

    // Effects that are under way hear of a pause by themselves, and an affect keeps its own.
    void OnChangedPause(bool /*pause*/) {}
    void OnChangedAffectSkill(const Shared<AttackInfoAffect>&, uint32_t /*serial*/, bool /*isAdd*/) {}

private:
    void FitToSkill(FireEffectInfo& guide) const;
};
