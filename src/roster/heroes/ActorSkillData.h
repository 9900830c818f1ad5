#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Shared.h"

class ActorData;
class AttackInfoAffect;
class LocalizeCmd_Skill;
enum class LocalizeSkillParam : int32_t;
struct ProgramSkillScript;

// A skill as a hero has it: its row, its level, and the skills that upgrade it, which may have upgrades of
// their own. Whoever needs a value of the skill asks here and gets it with all upgrades.
class ActorSkillData {
public:
    using Skill = Shared<ActorSkillData>;
    using UpgradeIDs = std::vector<int32_t>;  // of affect rows

    ActorSkillData(const DataRef<ProgramSkillScript>& script, int32_t level)
        : _script(script), _level(level) {}
    void Reset(const DataRef<ProgramSkillScript>& script, int32_t level);  // the slot stays

    const DataRef<ProgramSkillScript>& script() const { return _script; }
    void SetLevel(int32_t newlevel) { _level = newlevel; }
    int32_t GetLevel() const { return _level; }  // its own, without upgrades
    bool IsLocked() const { return false; }
    bool IsEquip() const { return true; }

    // The same object counts once; one that this skill upgrades, directly or through others, is refused.
    void AddUpgradeSkill(const Skill& fromSkill);
    bool RemoveUpgradeSkill(int32_t skillid);
    const std::vector<Skill>& fromUpgradeSkills() const { return _fromUpgradeSkills; }

    int32_t _slotNum = 0;  // in the skill deck: 0 and 1 the active skills, 3 the ultimate

    int32_t GetSkillSyncID() const;  // of its animation
    bool IsDamageSkill() const { return GetSkillPower() > 0; }

    // ---- Upgrades do not touch these ----

    int32_t GetSkillID() const;
    const std::string& GetInName() const;
    GDE_ActorClassType GetActorClassType() const;
    GDE_SkillType GetSkillType() const;
    GDE_SkillFireType GetSkillFireType() const;
    int32_t GetMultiFireCount() const;
    void SetMultiFireCount(int32_t shots) { _multiFireCount = shots; }  // in the clip of its unit
    const std::string& GetIconPath() const;
    float GetAniSpeed() const;
    bool IsLoopAni() const;

    // ---- The last upgrade that has a value replaces the skill's own ----

    GDE_TargetType GetTargetType() const;
    GDE_SkillResultType GetSkillResultType() const;
    GDE_DamageType GetDamageType() const;
    GDE_SkillHitType GetSkillHitType() const;
    GDE_AffectProcType GetAffectProcType1() const;
    GDE_AffectProcType GetAffectProcType2() const;
    GDE_AffectProcType GetAffectProcType3() const;
    GDE_AffectProcType GetSelfAffectProcType() const;
    GDE_PassiveProcType GetPassiveProcType() const;
    GDE_TargetPriorityType GetTargetPriorityType() const;
    int32_t GetReqAffectID() const;
    GDE_SkillResultProcType GetSkillResultProcType() const;
    GDE_AddDamageType GetAddDamageType() const;
    int32_t GetAffectSkillID1() const;
    int32_t GetAffectSkillID2() const;
    int32_t GetAffectSkillID3() const;
    int32_t GetSelfAffectSkillID() const;
    GDE_AbilityType GetPassiveAbilityType1() const;
    GDE_AbilityType GetPassiveAbilityType2() const;
    int32_t GetPassiveProcReqSkill() const;
    GDE_ConditionType GetBadConditionType() const;
    GDE_AreaEffectType GetAreaEffectType() const;
    const std::string& GetStringParam() const;
    const std::string& GetPassiveProcHitEffect() const;
    const std::string& GetPassiveProcSelfEffect() const;
    int32_t GetSkillAniID() const;  // the last upgrade's, also when it has none

    // ---- Each upgrade adds its row's value, times its level ----

    float GetCoolTime() const;
    int32_t GetEnergyCost() const;
    float GetGainEnergy() const;
    int32_t GetMinAffectStack() const;
    int32_t GetMaxAffectStack() const;
    int32_t GetMaxMultiTarget() const;

    // ---- Each upgrade adds its value with its own upgrades, times its level ----

    float GetSkillPower() const;
    float GetBreakPower() const;
    float GetAffectProb1() const;
    float GetAffectProb2() const;
    float GetAffectProb3() const;
    float GetSelfAffectProb() const;
    float GetPassiveAbility1() const;
    float GetPassiveAbility2() const;
    float GetSkillParam1() const;
    float GetSkillParam2() const;
    float GetSkillParam3() const;
    float GetSkillRange() const;
    float GetAreaEffectRange() const;
    float GetAdditionalRange() const;
    float GetSplashRange() const;
    int32_t GetProcRate() const;
    int32_t GetProjectileMaxPenetration() const;
    int32_t GetAreaEffectMaxTarget() const;

    // ---- One that has it is enough ----

    bool IsConsumeReqAffect() const;
    bool IsTargetAffect() const;
    bool IsKnockBack() const;
    bool GetIsDivideDamageByTarget() const;
    bool IsOverWriteAffect() const;
    bool GetFixRotation() const;

    // ---- The largest counts ----

    int32_t ChangeTargetRadius() const;
    int32_t GetSkillLevel() const;
    int32_t GetAffect1Level() const;  // an affect that nothing upgrades is at level 1
    int32_t GetAffect2Level() const;
    int32_t GetAffect3Level() const;
    int32_t GetSelfAffectLevel() const;

    // ---- The affect rows that upgrade the skill's affects, its own first ----

    UpgradeIDs GetAffectUpgradeID1() const;
    UpgradeIDs GetAffectUpgradeID2() const;
    UpgradeIDs GetAffectUpgradeID3() const;
    UpgradeIDs GetSelfAffectUpgradeID() const;

    // ---- Descriptions, with the numbers that their texts ask for: "<%skill:0:cooltime%>", where 0 is the
    // skill itself. An upgrade's text tells what the next level brings. ----

    static std::string GetHasSkillDesc(const Shared<ActorData>& owner, const Skill& skilldata);
    static std::string GetHasUpgradeSkillDesc(const Shared<ActorData>& owner, const Skill& skilldata);
    static std::string GetSkillDesc(const DataRef<ProgramSkillScript>& skillscript);  // of the bare row
    static std::string GetUpgradeSkillDesc(const DataRef<ProgramSkillScript>& skillscript);
    static std::string GetSkillDesc(const Skill& skilldata, bool bfromRune);
    // Other skills that the text names are the owner's, if it has them; with either flag they are bare rows.
    static std::string GetSkillDesc(const std::string& key, const Shared<ActorData>& owner,
                                    const Skill& skilldata, const DataRef<ProgramSkillScript>& skillscript,
                                    bool bIsScriptValue, bool bfromeRune);
    static std::vector<std::string> GetLocalizeArgs(const std::string& key, const Shared<ActorData>& owner,
                                                    const Skill& skilldata,
                                                    const DataRef<ProgramSkillScript>& skillscript,
                                                    bool bIsScriptValue, bool bfromeRune);
    static std::string GetLocalizeStringValue(LocalizeSkillParam field, const Skill& skilldata,
                                              bool bIsScriptValue, const DataRef<ProgramSkillScript>& script);
    static AttackInfoAffect GetAttackInfoAffect(const LocalizeCmd_Skill& localizeSkill, bool bIsScriptValue,
                                                const DataRef<ProgramSkillScript>& skillscript,
                                                const Skill& skilldata);
    static std::string GetColoredString(LocalizeSkillParam field, const std::string& val);
    static bool IsSkillAffectParam(LocalizeSkillParam field);

private:
    template <auto Field> auto Replaced(int32_t none) const;
    template <auto Field> const std::string& ReplacedText() const;
    bool IsUpgradedBy(const ActorSkillData& skill) const;  // also through others, and by itself
    template <auto Field> auto Added() const;
    template <auto Field, class Value> Value AddedDeep() const;
    template <auto Field> bool Any() const;
    template <auto Field> int32_t AffectLevel() const;
    template <auto Field> UpgradeIDs AffectUpgrades() const;

    DataRef<ProgramSkillScript> _script;
    int32_t _level;
    int32_t _multiFireCount = 0;  // 0: as the row says
    std::vector<Skill> _fromUpgradeSkills;
};
