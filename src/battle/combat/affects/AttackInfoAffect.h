#pragma once

#include <string>
#include <string_view>

#include "battle/combat/AffectTypes.h"
#include "battle/combat/AttackInfoBase.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"

class ActorSkillData;
struct GDS_SkillAffect;
struct ProgramSkillScript;

// The attack that an affect carries for its whole life: who applied it, and every value of the affect from
// its row, its upgrade rows, its level and its stack. Battles take it from SelfPoolObjectMgr; skill texts
// make their own, without an attack.
class AttackInfoAffect final : public AttackInfoBase {
public:
    // False, with the reason in the log, without a valid attack or without a row.
    bool Init(const Shared<AttackInfoBase>& attackInfo, const Ref<Actor>& victim,
              const Shared<ActorSkillData>& skilldata, const DataRef<GDS_SkillAffect>& affect_script,
              const DataRows<GDS_SkillAffect>& upgradeAffect, int32_t affectlevel);
    // Enough for the values.
    void JustInitUpgradeAffect(const DataRef<GDS_SkillAffect>& affect_script,
                               const DataRows<GDS_SkillAffect>& upgradeAffect, int32_t affectLevel);
    void Clear() override;
    bool IsValidInfo(bool bCheckHP, bool bCheckDie) const override;  // also when the attacker is gone
    void StealNReset(const Ref<Actor>& owner) override;

    // ---- Upgrades do not touch these ----

    int32_t GetID() const;
    const std::string& GetInName() const;
    GDE_AffectType GetAffectType() const;
    bool IsAffectCCtype() const;

    // ---- Each upgrade adds its value, times the level ----

    float GetAffectConditionParam() const;
    float GetAffectConditionParam2() const;
    float GetDuration() const;
    float GetAbility1() const;
    float GetAbility2() const;
    float GetAbility3() const;
    float GetSkillPower() const;  // of all stacks together
    int32_t GetMaxStack() const;

    // ---- The first upgrade that has a value replaces the row's ----

    GDE_ConditionType GetAffectConditionType() const;
    GDE_DamageType GetDamageType() const;

    // ---- The last upgrade that has a value replaces the row's ----

    GDE_AffectCountType GetAffectCountType() const;
    int32_t GetAffectCount() const;  // an upgrade's is taken times the level
    GDE_AbilityType GetAbilityType1() const;
    GDE_AbilityType GetAbilityType2() const;
    GDE_AbilityType GetAbilityType3() const;
    int32_t GetTriggerAffect() const;
    int32_t GetOnWorkAffectID() const;
    int32_t GetOnWorkAffectProb() const;
    const std::string& GetEffectName() const;
    const std::string& GetEffectName2() const;
    const std::string& GetEffectName3() const;
    const std::string& GetOnWorkEffect() const;
    const std::string& GetIconPath() const;
    const std::string& GetApplyColor() const;

    // ---- One that has it is enough ----

    bool IsCannotDispell() const;
    bool ScrollTextureOn() const;
    bool IsSeperate() const;  // these two are true without a row
    bool GetScaleByCollider() const;

    // ---- The numbers in the texts of affects ----

    static LocalizeSkillAffectParam GetLocalizeSkillAffectParam(std::string_view p);
    // From the bare `script` if that is asked for and given, else from `affectinfo`, which may be missing too.
    static std::string GetLocalizeStringValue(LocalizeSkillAffectParam field, bool bIsScriptValue,
                                              const DataRef<GDS_SkillAffect>& script,
                                              const AttackInfoAffect* affectinfo);
    static std::string GetColoredString(LocalizeSkillAffectParam field, const std::string& val);

    DataRef<GDS_SkillAffect> affectScript;
    DataRows<GDS_SkillAffect> _upgradeAffectScript;
    Shared<ActorSkillData> _skilldata;  // the skill that applied it
    int32_t _affectLevel = 1;
    int32_t _stack = 1;  // the affect keeps it up to date

private:
    template <class T> T Added(T GDS_SkillAffect::*field) const;
    template <class T> T FirstUpgrade(T GDS_SkillAffect::*field, T none) const;
    template <class T> const T& LastUpgrade(T GDS_SkillAffect::*field) const;
};

// A buff that a dispel has taken off, for whoever steals it. Its descriptor is good only until the victim's
// next update.
struct StealAffectInfo {
    void SetInfo(const Shared<AttackInfoAffect>& info);

    Shared<AttackInfoAffect> AttackInfo;
    DataRef<GDS_SkillAffect> Affect_script;
    Shared<ActorSkillData> _skilldata;
    DataRef<ProgramSkillScript> Skill_script;  // never filled
};
