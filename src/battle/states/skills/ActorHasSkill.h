#pragma once

#include <map>

#include "battle/states/SkillTypes.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"

// The skills of one unit by type, with the one it is about to use and the one it is using. Part of
// ActorSkill. A hero has the skills that the player owns, a monster those that its rules name.
class ActorHasSkill {
public:
    using Script = DataRef<ProgramSkillScript>;

    void Init(const Ref<Actor>& owner);
    void Release();

    // Without `equipSkill` it is at level 1. Upgrades and a second skill of the same id are left out.
    void AddSkill(const Script& skill_script, SkillFrom _skillFrom, bool isActivated,
                  Shared<ActorSkillData> equipSkill);
    void RemoveSkill(const Shared<SkillInfo>& skill);
    bool IsExistSkill(const Script& skill_script) const { return FindSkill(skill_script) != nullptr; }
    // In the order in which they were added. Walk a copy if what you call may take a skill away.
    const SkillList& GetSkillList(GDE_SkillType skill_type) const;
    Shared<SkillInfo> FindSkill(const Script& skill_script) const;
    Shared<SkillInfo> FindPassiveProcSkill(GDE_PassiveProcType passiveProcType) const;
    void FindPassiveProcSkill(GDE_PassiveProcType passiveProcType, SkillList& resultFindList) const;
    Shared<SkillInfo> FindSpecialSkillInfo(ANIM_STATE) const { return nullptr; }

    void SetAbleSkill(const Shared<SkillInfo>& skillinfo) { _ableAutoSkill = skillinfo; }
    bool SetAbleSkill(const Script& skillscript);  // a normal attack or an active skill
    void StartSkillFire(Shared<SkillInfo> skill);
    void FinishedSkillFire();

    // Despite their names these raise stacks: those of the normal attacks and the passive-proc skills.
    void IncreaseCurCooltime(int32_t addCurStack);
    void IncreaseMaxCooltime(int32_t addMaxStack);

    const std::map<GDE_SkillType, SkillList>& HasSkillDic() const { return _ownerSkills; }
    Shared<SkillInfo> CurUsingSkill() const { return _curUsingSkill; }
    Shared<SkillInfo> AbleAutoSkill() const { return _ableAutoSkill; }
    Shared<SkillInfo> RevivePassiveProc() const { return _revivePassiveProc; }
    Shared<SkillInfo> LeaderSkill() const { return _ownerLeaderSkill; }

    bool isUsableCounterSKill = false;

private:
    void AddHeroSkills();
    void AddMonsterSkills();
    void RaiseStacks(void (SkillInfo::*raise)(int32_t), int32_t amount);
    void ReportStack(const SkillInfo& skill);

    std::map<GDE_SkillType, SkillList> _ownerSkills;
    Ref<Actor> _owner;
    Shared<SkillInfo> _curUsingSkill;
    Shared<SkillInfo> _ableAutoSkill;
    Shared<SkillInfo> _revivePassiveProc;
    Shared<SkillInfo> _ownerLeaderSkill;
};
