#pragma once

#include "battle/states/SkillTypes.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"

// One skill of one unit: what it is, how it cools down, and what its last use cost. It can be taken from the
// unit in the middle of its own hit, so whoever calls out while using one holds a Shared of his own.
class SkillInfo : public SharedSelf<SkillInfo> {
public:
    SkillInfo(const Ref<Actor>& _owner, bool _isActivated, const DataRef<ProgramSkillScript>& _script,
              ANIM_STATE _eAnimState, SkillFrom _skillFrom, const Shared<ActorSkillData>& equipSkillData);

    void UseSkill();  // takes a new instance id and starts the cool-down

    float GetSkillCoolTime() const;  // after the owner's reduction
    // A skill that has cooled down answers its whole cool-down, not 0: ask isCool first.
    float GetRemainedCoolTime() const { return CoolTime; }
    void UpdateCooling(float _delta_time);
    void SetCool(float cool);
    void ReleaseCool() { SetCool(0); }
    void InitDefaultActiveCool();
    void UpdateGlobalCooling(float remainedTime);  // only tells the interface

    float GetSkillCost() const;  // what the owner's abilities add to the energy cost
    void CheckSkillCost(float elapsedtime);

    void ResetStack();
    bool IsFillStack() const { return true; }
    void IncreaseCurStack(int32_t addCurStack) { CurrStack += addCurStack; }
    void IncreaseMaxStack(int32_t addMaxStack) { _addMaxStack += addMaxStack; }
    void IncreaseNormalAttackCount();
    void InitDefaultActiveStack(int32_t _value);
    void CheckForceFullStack() {}
    void RefreshMaxStack() {}

    int32_t GetSyncID() const;
    ANIM_STATE GetAnimState() const { return AnimState; }
    ANIM_STATE GetCutAttackAniState() const;  // how this normal attack ends when it is cut short

    bool IsActivated;
    DataRef<ProgramSkillScript> Script;
    ANIM_STATE AnimState;
    SkillFrom skillFrom;
    Shared<ActorSkillData> _equipSkillData;  // every number of the skill is read here
    int32_t CurrStack = 0;
    int32_t MaxStack = 0;
    int32_t _addMaxStack = 0;
    bool IsActivatedActiveSkill = false;
    Ref<Actor> owner;
    bool isUsedFirstFire = false;  // true until the first use
    float CoolTime = 0;
    bool isCool = false;
    int32_t _usedAffectStack = 0;
    int32_t _usedSkillEnergy = 0;
    int32_t _firedSkillInstID = 0;
    bool isFiring = false;  // a passive skill, while its own effects are being dealt out

private:
    void ReportCoolTime() const;
};
