#include "roster/heroes/ActorSkillData.h"

#include <algorithm>

#include "data/ProgramSkillScript.h"
#include "data/sync/ActorAnimSync.h"
#include "engine/platform/Log.h"

void ActorSkillData::Reset(const DataRef<ProgramSkillScript>& script, int32_t level) {
    _script = script;
    _level = level;
    _multiFireCount = 0;
    _fromUpgradeSkills.clear();
}

void ActorSkillData::AddUpgradeSkill(const Skill& fromSkill) {
    if (fromSkill->IsUpgradedBy(*this))
        return Log::Error("skill " + std::to_string(GetSkillID()) + " would upgrade itself");
    if (std::ranges::find(_fromUpgradeSkills, fromSkill) == _fromUpgradeSkills.end())
        _fromUpgradeSkills.push_back(fromSkill);
}

bool ActorSkillData::IsUpgradedBy(const ActorSkillData& skill) const {
    return &skill == this || std::ranges::any_of(_fromUpgradeSkills, [&](const Skill& upgrade) {
        return upgrade->IsUpgradedBy(skill);
    });
}

bool ActorSkillData::RemoveUpgradeSkill(int32_t skillid) {
    const auto found = std::ranges::find(_fromUpgradeSkills, skillid,
                                         [](const Skill& upgrade) { return upgrade->GetSkillID(); });
    if (found == _fromUpgradeSkills.end()) return false;
    _fromUpgradeSkills.erase(found);
    return true;
}

int32_t ActorSkillData::GetSkillSyncID() const {
    return ActorAnimSync::GetAnimSyncID(
        ActorAnimSync::GetSkillAnimState(_script->SkillType, _script->SkillAniID), 0);
}

// ---- How upgrades change a value ----

template <auto Field> auto ActorSkillData::Replaced(int32_t none) const {
    auto value = (*_script).*Field;
    const auto noValue = static_cast<decltype(value)>(none);
    for (const Skill& upgrade : _fromUpgradeSkills)
        if (const auto other = (*upgrade->_script).*Field; other != noValue) value = other;
    return value;
}

template <auto Field> const std::string& ActorSkillData::ReplacedText() const {
    const std::string* text = &((*_script).*Field);
    for (const Skill& upgrade : _fromUpgradeSkills)
        if (const std::string& other = (*upgrade->_script).*Field; !other.empty()) text = &other;
    return *text;
}

template <auto Field> auto ActorSkillData::Added() const {
    auto sum = (*_script).*Field;
    for (const Skill& upgrade : _fromUpgradeSkills) sum += (*upgrade->_script).*Field * upgrade->_level;
    return sum;
}

template <auto Field, class Value> Value ActorSkillData::AddedDeep() const {
    Value sum = (*_script).*Field;
    for (const Skill& upgrade : _fromUpgradeSkills)
        sum += upgrade->AddedDeep<Field, Value>() * static_cast<Value>(upgrade->_level);
    return sum;
}

template <auto Field> bool ActorSkillData::Any() const {
    return (*_script).*Field || std::ranges::any_of(_fromUpgradeSkills, [](const Skill& upgrade) {
               return (*upgrade->_script).*Field;
           });
}

template <auto Field> int32_t ActorSkillData::AffectLevel() const {
    int32_t level = (*_script).*Field < 1 ? 1 : _level;
    for (const Skill& upgrade : _fromUpgradeSkills) level = std::max(level, upgrade->AffectLevel<Field>());
    return level;
}

template <auto Field> ActorSkillData::UpgradeIDs ActorSkillData::AffectUpgrades() const {
    UpgradeIDs ids;
    if (const int32_t id = (*_script).*Field; id != 0) ids.push_back(id);
    for (const Skill& upgrade : _fromUpgradeSkills) {
        const UpgradeIDs more = upgrade->AffectUpgrades<Field>();
        ids.insert(ids.end(), more.begin(), more.end());
    }
    return ids;
}

// ---- The values ----

using Row = ProgramSkillScript;

int32_t ActorSkillData::GetSkillID() const { return _script->ID; }
const std::string& ActorSkillData::GetInName() const { return _script->InName; }
GDE_ActorClassType ActorSkillData::GetActorClassType() const { return _script->ActorClassType; }
GDE_SkillType ActorSkillData::GetSkillType() const { return _script->SkillType; }
GDE_SkillFireType ActorSkillData::GetSkillFireType() const { return _script->SkillFireType; }
int32_t ActorSkillData::GetMultiFireCount() const {
    return _multiFireCount > 0 ? _multiFireCount : _script->MultiFireCount;
}
const std::string& ActorSkillData::GetIconPath() const { return _script->IconPath; }
float ActorSkillData::GetAniSpeed() const { return _script->AniSpeed; }
bool ActorSkillData::IsLoopAni() const { return _script->IsLoopAni; }

GDE_TargetType ActorSkillData::GetTargetType() const { return Replaced<&Row::TargetType>(-1); }
GDE_SkillResultType ActorSkillData::GetSkillResultType() const { return Replaced<&Row::SkillResultType>(-1); }
GDE_DamageType ActorSkillData::GetDamageType() const { return Replaced<&Row::DamageType>(-1); }
GDE_SkillHitType ActorSkillData::GetSkillHitType() const { return Replaced<&Row::SkillHitType>(-1); }
GDE_AffectProcType ActorSkillData::GetAffectProcType1() const { return Replaced<&Row::AffectProcType>(-1); }
GDE_AffectProcType ActorSkillData::GetAffectProcType2() const { return Replaced<&Row::AffectProcType2>(-1); }
GDE_AffectProcType ActorSkillData::GetAffectProcType3() const { return Replaced<&Row::AffectProcType3>(-1); }
GDE_AffectProcType ActorSkillData::GetSelfAffectProcType() const {
    return Replaced<&Row::SelfAffectProcType>(-1);
}
GDE_PassiveProcType ActorSkillData::GetPassiveProcType() const { return Replaced<&Row::PassiveProcType>(-1); }

GDE_TargetPriorityType ActorSkillData::GetTargetPriorityType() const {
    return Replaced<&Row::TargetPriorityType>(0);
}
int32_t ActorSkillData::GetReqAffectID() const { return Replaced<&Row::ReqAffectID>(0); }
GDE_SkillResultProcType ActorSkillData::GetSkillResultProcType() const {
    return Replaced<&Row::SkillResultProcType>(0);
}
GDE_AddDamageType ActorSkillData::GetAddDamageType() const { return Replaced<&Row::AddDamageType>(0); }
int32_t ActorSkillData::GetAffectSkillID1() const { return Replaced<&Row::AffectSkillID1>(0); }
int32_t ActorSkillData::GetAffectSkillID2() const { return Replaced<&Row::AffectSkillID2>(0); }
int32_t ActorSkillData::GetAffectSkillID3() const { return Replaced<&Row::AffectSkillID3>(0); }
int32_t ActorSkillData::GetSelfAffectSkillID() const { return Replaced<&Row::SelfAffectSkillID>(0); }
GDE_AbilityType ActorSkillData::GetPassiveAbilityType1() const {
    return Replaced<&Row::PassiveAbilityType1>(0);
}
GDE_AbilityType ActorSkillData::GetPassiveAbilityType2() const {
    return Replaced<&Row::PassiveAbilityType2>(0);
}
int32_t ActorSkillData::GetPassiveProcReqSkill() const { return Replaced<&Row::PassiveProcReqSkillID>(0); }
GDE_ConditionType ActorSkillData::GetBadConditionType() const { return Replaced<&Row::BadConditionType>(0); }
GDE_AreaEffectType ActorSkillData::GetAreaEffectType() const { return Replaced<&Row::AreaEffectType>(0); }

const std::string& ActorSkillData::GetStringParam() const { return ReplacedText<&Row::StringParam>(); }
const std::string& ActorSkillData::GetPassiveProcHitEffect() const {
    return ReplacedText<&Row::PassiveProcHitEffect>();
}
const std::string& ActorSkillData::GetPassiveProcSelfEffect() const {
    return ReplacedText<&Row::PassiveProcSelfEffect>();
}

int32_t ActorSkillData::GetSkillAniID() const {
    return _fromUpgradeSkills.empty() ? _script->SkillAniID : _fromUpgradeSkills.back()->_script->SkillAniID;
}

float ActorSkillData::GetCoolTime() const { return Added<&Row::Cooltime>(); }
int32_t ActorSkillData::GetEnergyCost() const { return Added<&Row::EnergyCost>(); }
float ActorSkillData::GetGainEnergy() const { return Added<&Row::GainEnergy>(); }
int32_t ActorSkillData::GetMinAffectStack() const { return Added<&Row::MinAffectStack>(); }
int32_t ActorSkillData::GetMaxAffectStack() const { return Added<&Row::MaxAffectStack>(); }
int32_t ActorSkillData::GetMaxMultiTarget() const { return Added<&Row::MaxMultiTarget>(); }

float ActorSkillData::GetSkillPower() const { return AddedDeep<&Row::SkillPower, float>(); }
float ActorSkillData::GetBreakPower() const { return AddedDeep<&Row::BreakPower, float>(); }
float ActorSkillData::GetAffectProb1() const { return AddedDeep<&Row::AffectProb1, float>(); }
float ActorSkillData::GetAffectProb2() const { return AddedDeep<&Row::AffectProb2, float>(); }
float ActorSkillData::GetAffectProb3() const { return AddedDeep<&Row::AffectProb3, float>(); }
float ActorSkillData::GetSelfAffectProb() const { return AddedDeep<&Row::SelfAffectProb, float>(); }
float ActorSkillData::GetPassiveAbility1() const { return AddedDeep<&Row::PassiveAbility1, float>(); }
float ActorSkillData::GetPassiveAbility2() const { return AddedDeep<&Row::PassiveAbility2, float>(); }
float ActorSkillData::GetSkillParam1() const { return AddedDeep<&Row::SkillParam1, float>(); }
float ActorSkillData::GetSkillParam2() const { return AddedDeep<&Row::SkillParam2, float>(); }
float ActorSkillData::GetSkillParam3() const { return AddedDeep<&Row::SkillParam3, float>(); }
float ActorSkillData::GetSkillRange() const { return AddedDeep<&Row::SkillRange, float>(); }
float ActorSkillData::GetAreaEffectRange() const { return AddedDeep<&Row::AreaEffectRange, float>(); }
float ActorSkillData::GetAdditionalRange() const { return AddedDeep<&Row::AdditionalRange, float>(); }
float ActorSkillData::GetSplashRange() const { return AddedDeep<&Row::SplashRange, float>(); }
int32_t ActorSkillData::GetProcRate() const { return AddedDeep<&Row::ProcRate, int32_t>(); }
int32_t ActorSkillData::GetProjectileMaxPenetration() const {
    return AddedDeep<&Row::ProjectileMaxPenetration, int32_t>();
}
int32_t ActorSkillData::GetAreaEffectMaxTarget() const {
    return AddedDeep<&Row::AreaEffectMaxTarget, int32_t>();
}

bool ActorSkillData::IsConsumeReqAffect() const { return Any<&Row::ConsumeReqAffect>(); }
bool ActorSkillData::IsTargetAffect() const { return Any<&Row::IsTargetAffect>(); }
bool ActorSkillData::IsKnockBack() const { return Any<&Row::IsKnockBack>(); }
bool ActorSkillData::GetIsDivideDamageByTarget() const { return Any<&Row::DivideDamageByTarget>(); }
bool ActorSkillData::IsOverWriteAffect() const { return Any<&Row::OverWriteAffect>(); }
bool ActorSkillData::GetFixRotation() const { return Any<&Row::FixRotation>(); }

int32_t ActorSkillData::ChangeTargetRadius() const {
    int32_t radius = _script->ChangeTargetRadius;
    for (const Skill& upgrade : _fromUpgradeSkills)
        radius = std::max(radius, upgrade->_script->ChangeTargetRadius);
    return radius;
}

int32_t ActorSkillData::GetSkillLevel() const {
    int32_t level = _level;
    for (const Skill& upgrade : _fromUpgradeSkills) level = std::max(level, upgrade->GetSkillLevel());
    return level;
}

int32_t ActorSkillData::GetAffect1Level() const { return AffectLevel<&Row::AffectUpgradeID1>(); }
int32_t ActorSkillData::GetAffect2Level() const { return AffectLevel<&Row::AffectUpgradeID2>(); }
int32_t ActorSkillData::GetAffect3Level() const { return AffectLevel<&Row::AffectUpgradeID3>(); }
int32_t ActorSkillData::GetSelfAffectLevel() const { return AffectLevel<&Row::SelfAffectUpgradeID>(); }

ActorSkillData::UpgradeIDs ActorSkillData::GetAffectUpgradeID1() const {
    return AffectUpgrades<&Row::AffectUpgradeID1>();
}
ActorSkillData::UpgradeIDs ActorSkillData::GetAffectUpgradeID2() const {
    return AffectUpgrades<&Row::AffectUpgradeID2>();
}
ActorSkillData::UpgradeIDs ActorSkillData::GetAffectUpgradeID3() const {
    return AffectUpgrades<&Row::AffectUpgradeID3>();
}
ActorSkillData::UpgradeIDs ActorSkillData::GetSelfAffectUpgradeID() const {
    return AffectUpgrades<&Row::SelfAffectUpgradeID>();
}
