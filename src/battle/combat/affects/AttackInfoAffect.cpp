/*
 * Builds the descriptor of an affect out of an attack and works out the affect's values. Init
 * takes the source and flags from the attack and attaches a base table row, upgrade rows and a
 * level; the getters combine these anew on each call. Amounts add up over the rows, the condition
 * and damage types take the first upgrade that sets them, and settings such as effect names take
 * the last. The text functions turn the same getters into coloured strings.
 */
#include "battle/combat/affects/AttackInfoAffect.h"

#include <algorithm>
#include <cmath>

#include "battle/actor/Actor.h"
#include "data/tables/SkillTables.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"

using Row = GDS_SkillAffect;

bool AttackInfoAffect::Init(const Shared<AttackInfoBase>& attackInfo, const Ref<Actor>&,
                            const Shared<ActorSkillData>& skilldata, const DataRef<Row>& affect_script,
                            const DataRows<Row>& upgradeAffect, int32_t affectlevel) {
    if (!attackInfo) {
        Log::Error("--Failed AttackInfoAffect Init : _attackInfo is null");
        return false;
    }
    if (!attackInfo->IsValidInfo(false, false)) {
        Log::Error(FormatText("--Failed AttackInfoAffect Init : _attackInfo invalid : attackinfotype : {0}",
                              attackInfo->attackInfoType));
        return false;
    }
    if (!affect_script) {
        Log::Error("--Failed AttackInfoAffect Init  : _affect_script is null");
        return false;
    }
    // The row, the upgrades and the skill data are stored only after this succeeds, so a failed
    // Init leaves them as they were.
    if (!CommonInit(AttackInfoType::Affect, attackInfo->actorAttackType, attackInfo->source(),
                    attackInfo->isSingleTargetDamage, attackInfo->isFromPassiveProc,
                    attackInfo->isSkipElementPenalty, attackInfo->attackerIconPath))
        return false;
    JustInitUpgradeAffect(affect_script, upgradeAffect, affectlevel);
    _skilldata = skilldata;
    _firedSkillCount = attackInfo->_firedSkillCount;
    _validTargetCount = attackInfo->_validTargetCount;
    return true;
}

// The value getters read nothing beyond these fields, so this call alone is enough to query them.
// IsValidInfo asks for _skilldata as well.
void AttackInfoAffect::JustInitUpgradeAffect(const DataRef<Row>& affect_script,
                                             const DataRows<Row>& upgradeAffect, int32_t affectLevel) {
    affectScript = affect_script;
    _upgradeAffectScript = upgradeAffect;
    _affectLevel = affectLevel;
    _stack = 1;
}

void AttackInfoAffect::Clear() {
    CommonClear();
    _skilldata = nullptr;
    affectScript = nullptr;
    // The level can stay as it is: the value getters multiply by it only inside their loops over
    // these rows.
    _upgradeAffectScript.clear();
    _stack = 1;
}

// Neither the flags nor the caster are looked at; skill data and a table row are enough.
bool AttackInfoAffect::IsValidInfo(bool, bool) const { return _skilldata && affectScript; }

void AttackInfoAffect::StealNReset(const Ref<Actor>& owner) {
    if (Stands(owner)) AttackInfoBase::StealNReset(owner);
}

// ---- Values ----

template <class T> T AttackInfoAffect::Added(T Row::*field) const {
    // Each upgrade holds an amount per level that goes on top of the base: a Duration of 4 with
    // one upgrade of 0.5 at level 3 gives 4 + 0.5 * 3 = 5.5.
    T value = affectScript ? *affectScript.*field : 0;
    for (const DataRef<Row>& upgrade : _upgradeAffectScript)
        value += *upgrade.*field * static_cast<T>(_affectLevel);
    return value;
}

template <class T> T AttackInfoAffect::FirstUpgrade(T Row::*field, T none) const {
    // `none` marks an upgrade that leaves the field alone; the first one with another value
    // replaces the base, and later ones are not reached.
    for (const DataRef<Row>& upgrade : _upgradeAffectScript)
        if (*upgrade.*field != none) return *upgrade.*field;
    return affectScript ? *affectScript.*field : none;
}

template <class T> const T& AttackInfoAffect::LastUpgrade(T Row::*field) const {
    // Static because a reference to it may be returned. Otherwise the result points into a table
    // row and is good only as long as that row.
    static const T none{};
    const T* value = affectScript ? &(*affectScript.*field) : &none;
    // Later upgrades win: a base of 10 with upgrades 20, 0 and 30 gives 30, where FirstUpgrade
    // would give 20. The default value means "not set", so an upgrade can neither switch a flag
    // off nor blank a name.
    for (const DataRef<Row>& upgrade : _upgradeAffectScript)
        if (*upgrade.*field != none) value = &(*upgrade.*field);
    return *value;
}

int32_t AttackInfoAffect::GetID() const { return affectScript ? affectScript->ID : 0; }

const std::string& AttackInfoAffect::GetInName() const {
    static const std::string none;
    return affectScript ? affectScript->InName : none;
}

GDE_AffectType AttackInfoAffect::GetAffectType() const {
    // The base row alone decides the kind; upgrades are not asked.
    return affectScript ? affectScript->AffectType : GDE_AffectType::None;
}

bool AttackInfoAffect::IsAffectCCtype() const {
    using enum GDE_AffectType;
    const GDE_AffectType type = GetAffectType();
    return type == CC_Stun || type == CC_Control || type == CC_Taunt || type == CC_Break;
}

float AttackInfoAffect::GetAffectConditionParam() const { return Added(&Row::AffectConditionParam); }
float AttackInfoAffect::GetAffectConditionParam2() const { return Added(&Row::AffectConditionParam2); }
float AttackInfoAffect::GetDuration() const { return Added(&Row::Duration); }
float AttackInfoAffect::GetAbility1() const { return Added(&Row::Ability1); }
float AttackInfoAffect::GetAbility2() const { return Added(&Row::Ability2); }
float AttackInfoAffect::GetAbility3() const { return Added(&Row::Ability3); }
int32_t AttackInfoAffect::GetMaxStack() const { return Added(&Row::MaxStack); }

float AttackInfoAffect::GetSkillPower() const {
    // A summed power of 0.5 at 3 stacks gives 1.5. The floor of 1 keeps the single power when the
    // stack is 0, which Affect::SetStack produces for a maximum of 0.
    return Added(&Row::SkillPower) * static_cast<float>(std::max(1, _stack));
}

GDE_ConditionType AttackInfoAffect::GetAffectConditionType() const {
    return FirstUpgrade(&Row::AffectConditionType, GDE_ConditionType::None);
}

GDE_DamageType AttackInfoAffect::GetDamageType() const {
    return FirstUpgrade(&Row::DamageType, GDE_DamageType::None);
}

int32_t AttackInfoAffect::GetAffectCount() const {
    int32_t count = affectScript ? affectScript->AffectCount : 0;
    // Here an upgrade replaces the base instead of adding to it: a base of 3 with an upgrade of 2
    // at level 4 gives 8, not 11. The last nonzero one wins.
    for (const DataRef<Row>& upgrade : _upgradeAffectScript)
        if (upgrade->AffectCount != 0) count = upgrade->AffectCount * _affectLevel;
    return count;
}

GDE_AffectCountType AttackInfoAffect::GetAffectCountType() const {
    return LastUpgrade(&Row::AffectCountType);
}
GDE_AbilityType AttackInfoAffect::GetAbilityType1() const { return LastUpgrade(&Row::AbilityType1); }
GDE_AbilityType AttackInfoAffect::GetAbilityType2() const { return LastUpgrade(&Row::AbilityType2); }
GDE_AbilityType AttackInfoAffect::GetAbilityType3() const { return LastUpgrade(&Row::AbilityType3); }
int32_t AttackInfoAffect::GetTriggerAffect() const { return LastUpgrade(&Row::TriggerAffect); }
int32_t AttackInfoAffect::GetOnWorkAffectID() const { return LastUpgrade(&Row::OnWorkAffectID); }
int32_t AttackInfoAffect::GetOnWorkAffectProb() const { return LastUpgrade(&Row::OnWorkAffectProb); }
const std::string& AttackInfoAffect::GetEffectName() const { return LastUpgrade(&Row::EffectName); }
const std::string& AttackInfoAffect::GetEffectName2() const { return LastUpgrade(&Row::EffectName2); }
const std::string& AttackInfoAffect::GetEffectName3() const { return LastUpgrade(&Row::EffectName3); }
const std::string& AttackInfoAffect::GetOnWorkEffect() const { return LastUpgrade(&Row::OnWorkEffect); }
const std::string& AttackInfoAffect::GetIconPath() const { return LastUpgrade(&Row::IconPath); }
const std::string& AttackInfoAffect::GetApplyColor() const { return LastUpgrade(&Row::ApplyColor); }

bool AttackInfoAffect::IsCannotDispell() const { return LastUpgrade(&Row::CanNotDispell); }
bool AttackInfoAffect::ScrollTextureOn() const { return LastUpgrade(&Row::ScrollTextureOn); }
// Without a base row this is true whatever the upgrades say, and so is GetScaleByCollider; the two
// flags above default to false.
bool AttackInfoAffect::IsSeperate() const { return !affectScript || LastUpgrade(&Row::IsSeperate); }
bool AttackInfoAffect::GetScaleByCollider() const {
    return !affectScript || LastUpgrade(&Row::ScaleByCollider);
}

// ---- Texts ----

LocalizeSkillAffectParam AttackInfoAffect::GetLocalizeSkillAffectParam(std::string_view p) {
    const EnumMember* member = TypeOf<LocalizeSkillAffectParam>().FindMember(p);
    // `end` can be found by name like the other members but has no value to show, so it counts as
    // unknown.
    if (member == nullptr || member->value == ToInt(LocalizeSkillAffectParam::end))
        return LocalizeSkillAffectParam::unknown;
    return static_cast<LocalizeSkillAffectParam>(member->value);
}

namespace {

// Without signs: the sentence around the number says whether it rises or falls.
std::string ValueText(LocalizeSkillAffectParam field, const AttackInfoAffect& affect) {
    using enum LocalizeSkillAffectParam;
    // Decimals survive here, so -2.5 reads 2.5, while `whole` rounds and turns 2.4 into 2.
    const auto general = [](float value) { return FormatFloat(std::abs(value), "G"); };
    const auto whole = [](double value) { return FormatInteger(Math::RoundToInt(std::abs(value))); };
    switch (field) {
        case inname: return affect.affectScript ? Localized(affect.GetInName()) : "";
        case affectconditionparam: return general(affect.GetAffectConditionParam());
        case affectconditionparam2: return whole(affect.GetAffectConditionParam2());
        // Both keys show the power times 100, so 0.35 reads 35; skillpower_0 shows it unscaled.
        case skillpower:
        case skillpower_100: return whole(affect.GetSkillPower() * 100);
        case skillpower_0: return whole(affect.GetSkillPower());
        case duration: return general(affect.GetDuration());
        case maxstack: return whole(affect.GetMaxStack());
        case affectcount: return whole(affect.GetAffectCount());
        case ability1: return general(affect.GetAbility1());
        case ability2: return general(affect.GetAbility2());
        case ability3: return general(affect.GetAbility3());
        case triggeraffect: return FormatInteger(affect.GetTriggerAffect());
        case onworkaffectid: return FormatInteger(affect.GetOnWorkAffectID());
        case onworkaffectprob: return whole(affect.GetOnWorkAffectProb());
        default: return {};
    }
}

}  // namespace

std::string AttackInfoAffect::GetLocalizeStringValue(LocalizeSkillAffectParam field, bool bIsScriptValue,
                                                     const DataRef<Row>& script,
                                                     const AttackInfoAffect* affectinfo) {
    AttackInfoAffect bare;
    if (bIsScriptValue) bare.affectScript = script;
    // `bare` has a row at most and no upgrades, so a script value is the base one: 4 for a
    // Duration that reads 5.5 on the upgraded descriptor. If the script row is empty, `affectinfo`
    // steps in; with neither, the amounts read 0 and the name is empty.
    const std::string text = ValueText(field, bare.affectScript || !affectinfo ? bare : *affectinfo);
    // An empty text stays empty, so callers never get colour tags around nothing.
    return text.empty() ? text : GetColoredString(field, text);
}

std::string AttackInfoAffect::GetColoredString(LocalizeSkillAffectParam field, const std::string& val) {
    const std::string color = LocalizeMgr::Instance()->GetSkillAffectKeyColor(field);
    // Only the closing tag is added here, so the configured colour has to be a complete opening
    // tag.
    return color.empty() ? val : color + val + "</color>";
}

void StealAffectInfo::SetInfo(const Shared<AttackInfoAffect>& info) {
    // A null descriptor leaves the earlier contents in place.
    if (!info) return;
    AttackInfo = info;
    // Skill data and row are held beside the descriptor, so they remain here after its Clear has
    // emptied its own.
    _skilldata = info->_skilldata;
    Affect_script = info->affectScript;
}
