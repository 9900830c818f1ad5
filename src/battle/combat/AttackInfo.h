#pragma once

#include <vector>

#include "battle/combat/AttackInfoBase.h"

class ActorSkillData;

// An attack without a skill; only guide projectiles use it.
class AttackInfoNormal final : public AttackInfoBase {
public:
    bool Init(const AttackSource& source);
    void Clear() override { CommonClear(); }
    bool IsValidInfo(bool bCheckHP, bool bCheckDie) const override;
};

// One hit event of a skill, or one firing of a passive proc.
class AttackInfoSkill final : public AttackInfoBase {
public:
    // False without targets or skill.
    bool Init(const AttackSource& source, const std::vector<Ref<Actor>>& targets,
              const Shared<ActorSkillData>& skillData, bool fromPassiveProc);
    void Clear() override;
    bool IsValidInfo(bool bCheckHP, bool bCheckDie) const override;
    void SetTargetList(const std::vector<Ref<Actor>>& targetList) { victimList = targetList; }

    std::vector<Ref<Actor>> victimList;  // the main target first
    Shared<ActorSkillData> _skillData;
    float skillPower = 1;
    bool isCounterSkill = false;
};

// What a projectile carries. It stays valid whatever becomes of the shooter.
class AttackInfoProjectile final : public AttackInfoBase {
public:
    // False unless the attacker lives and the victim is on the field.
    bool Init(const AttackSource& source, const Ref<Actor>& mainVictim,
              const std::vector<Ref<Actor>>& victims, AttackType eAttackType, bool isSingleTarget,
              bool fromPassiveProc, const Shared<ActorSkillData>& skilldata, float power);
    void Clear() override;
    bool IsValidInfo(bool, bool) const override { return true; }
    void SetTargetList(const std::vector<Ref<Actor>>& targetList) { victimList = targetList; }
    bool isProjectileOfSkill() const { return static_cast<bool>(_skilldata); }

    Ref<Actor> victim;
    std::vector<Ref<Actor>> victimList;
    Shared<ActorSkillData> _skilldata;
    float skillPower = 1;
};
