/*
 * Turns skills into description texts. A key made from the skill's name leads to a list of
 * commands in LocalizeMgr; each skill command becomes one string through ArgumentFor, and
 * Localized puts the strings into the text. Numbers come either from a live skill with its
 * upgrades or, when the script flag is set, from a bare row wrapped as a level 1 skill, so that
 * one switch over the fields serves both. Fields that mean an affect take another path:
 * GetAttackInfoAffect first builds the affect, and AttackInfoAffect then writes its value.
 */
#include "roster/heroes/ActorSkillData.h"

#include <cmath>

#include "battle/combat/GameCalculation.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "roster/heroes/ActorData.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeCmd.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

using Skill = ActorSkillData::Skill;
using SkillRow = DataRef<ProgramSkillScript>;

// Most have no sign: the sentence around the number says whether it rises or falls.
std::string ValueText(LocalizeSkillParam field, const ActorSkillData& skill) {
    using enum LocalizeSkillParam;
    // Drops the sign but keeps decimals: an upgrade with a cooltime of -1.5 reads 1.5.
    const auto general = [](float value) { return FormatFloat(std::abs(value), "G"); };
    // Drops the sign and rounds to an integer, so fractions must be scaled before they come here.
    const auto whole = [](double value) { return FormatInteger(Math::RoundToInt(std::abs(value))); };
    switch (field) {
        // An empty name stays empty instead of being looked up as a key.
        case inname: return skill.GetInName().empty() ? "" : Localized(skill.GetInName());
        case cooltime: return general(skill.GetCoolTime());
        case energycost: return whole(skill.GetEnergyCost());
        case gainenergy: return general(skill.GetGainEnergy());
        case maxaffectstack: return whole(skill.GetMaxAffectStack());
        case multifirecount: return whole(skill.GetMultiFireCount());
        // A power of 1.5 gives 150 here, while skillpower_0 rounds the unscaled 1.5 itself and
        // skillpower_r does not force the scaled value to an integer.
        case skillpower:
        case skillpower_100: return whole(skill.GetSkillPower() * 100);
        case skillpower_0: return whole(skill.GetSkillPower());
        case skillpower_r: return general(GameCalculation::GetRoundedFloat(skill.GetSkillPower() * 100, 2));
        case breakpower: return whole(skill.GetBreakPower());
        case upbreakpower: return whole(skill.GetBreakPower() * 100);
        // The affect chances are the numbers that keep a minus sign.
        case affectprob1: return FormatFloat(skill.GetAffectProb1(), "G");
        case affectprob2: return FormatFloat(skill.GetAffectProb2(), "G");
        case affectprob3: return FormatFloat(skill.GetAffectProb3(), "G");
        case selfaffectprob: return FormatFloat(skill.GetSelfAffectProb(), "G");
        case passiveability1: return general(skill.GetPassiveAbility1());
        case passiveability2: return general(skill.GetPassiveAbility2());
        // The cast comes before the division to keep the fraction: 1250 gives 12.5, where integers
        // would give 12.
        case procrate: return general(static_cast<float>(skill.GetProcRate()) / 100);
        case skillrange: return general(skill.GetSkillRange());
        case skillparam1: return general(skill.GetSkillParam1());
        case skillparam2: return general(skill.GetSkillParam2());
        case skillparam3: return general(skill.GetSkillParam3());
        case skillparam1_0: return whole(skill.GetSkillParam1());
        case skillparam2_0: return whole(skill.GetSkillParam2());
        case skillparam3_0: return whole(skill.GetSkillParam3());
        case skillparam1_100: return whole(skill.GetSkillParam1() * 100);
        case skillparam2_100: return whole(skill.GetSkillParam2() * 100);
        case skillparam3_100: return whole(skill.GetSkillParam3() * 100);
        default: return {};
    }
}

// The values of a row alone; all 0 without one.
ActorSkillData Bare(const SkillRow& row) {
    // Static because the returned skill refers to this row after the function has ended.
    static const ProgramSkillScript none;
    // A fresh skill has no upgrades, so the getters have nothing to add to the row's values.
    return {row ? row : SkillRow(&none), 1};
}

// Which of a skill's affects a field means, from 0; the user's own is the last. -1 for other fields.
int32_t AffectIndex(LocalizeSkillParam field) {
    // The index is a distance between enum values, so each of the two groups must keep its four
    // fields in a row, in the order of the affects. The third field after affectupgradeid1,
    // counting that one, gives 2.
    for (const LocalizeSkillParam first :
         {LocalizeSkillParam::affectskillid1, LocalizeSkillParam::affectupgradeid1})
        if (const int32_t index = ToInt(field) - ToInt(first); index >= 0 && index < 4) return index;
    return -1;
}

// Settles which skill a command means and whether its live values or its row count, then reads the
// field. Target 0 keeps the skill and row that were passed in.
std::string ArgumentFor(const LocalizeCmd_Skill& command, const Shared<ActorData>& owner, Skill data,
                        SkillRow row, bool isRowValue, bool isRune) {
    if (command._targetSkill != 0) {
        // When the hero has no such skill, the empty result leads to the bare row below.
        if (owner && !isRune && !isRowValue) data = owner->GetHasTalentActorSkillData(command._targetSkill);
        if (isRune || isRowValue || !data) {
            row = GameDB::Instance()->FindSkill(command._targetSkill);
            // From here on the row decides; data may still hold the skill being described, and its
            // values must not be used for another one.
            isRowValue = true;
        }
    }
    // For an affect, _field only picks which affect of the skill is meant; _affectParam picks the
    // value to show.
    if (!ActorSkillData::IsSkillAffectParam(command._field))
        return ActorSkillData::GetLocalizeStringValue(command._field, data, isRowValue, row);
    const AttackInfoAffect affect = ActorSkillData::GetAttackInfoAffect(command, isRowValue, row, data);
    return AttackInfoAffect::GetLocalizeStringValue(command._affectParam, isRowValue, affect.affectScript,
                                                    &affect);
}

}  // namespace

// The skill must not be null, since its name makes the key: "slash" leads to "slash_desc".
std::string ActorSkillData::GetHasSkillDesc(const Shared<ActorData>& owner, const Skill& skilldata) {
    return GetSkillDesc(skilldata->GetInName() + "_desc", owner, skilldata, nullptr, false, false);
}

std::string ActorSkillData::GetHasUpgradeSkillDesc(const Shared<ActorData>& owner, const Skill& skilldata) {
    return GetSkillDesc(skilldata->GetInName() + "_desc2", owner, skilldata, nullptr, false, false);
}

// With the script flag set, other skills named in the text are read from their rows too, so no
// hero is needed.
std::string ActorSkillData::GetSkillDesc(const SkillRow& skillscript) {
    return GetSkillDesc(skillscript->InName + "_desc", nullptr, nullptr, skillscript, true, false);
}

std::string ActorSkillData::GetUpgradeSkillDesc(const SkillRow& skillscript) {
    return GetSkillDesc(skillscript->InName + "_desc2", nullptr, nullptr, skillscript, true, false);
}

// The skill itself keeps its upgrades even with bfromRune; the flag only switches other skills in
// the text to their rows.
std::string ActorSkillData::GetSkillDesc(const Skill& skilldata, bool bfromRune) {
    return GetSkillDesc(skilldata->GetInName() + "_desc", nullptr, skilldata, nullptr, false, bfromRune);
}

std::string ActorSkillData::GetSkillDesc(const std::string& key, const Shared<ActorData>& owner,
                                         const Skill& skilldata, const SkillRow& skillscript,
                                         bool bIsScriptValue, bool bfromeRune) {
    return Localized(key, GetLocalizeArgs(key, owner, skilldata, skillscript, bIsScriptValue, bfromeRune));
}

std::vector<std::string> ActorSkillData::GetLocalizeArgs(const std::string& key,
                                                         const Shared<ActorData>& owner,
                                                         const Skill& skilldata, const SkillRow& skillscript,
                                                         bool bIsScriptValue, bool bfromeRune) {
    // Arguments are collected in the order of the key's commands.
    std::vector<std::string> args;
    const Shared<LocalizeMgr::CmdList> commands = LocalizeMgr::Instance()->GetCmdList(key);
    // A key without commands has no numbers to fill in.
    if (!commands) return args;
    for (const Shared<LocalizeCmd>& command : *commands) {
        // A skill command depends on the skill at hand, while an affect command names its affect
        // row directly and reads it without any upgrades.
        if (const auto ofSkill = SharedCast<LocalizeCmd_Skill>(command))
            args.push_back(ArgumentFor(*ofSkill, owner, skilldata, skillscript, bIsScriptValue, bfromeRune));
        else if (const auto ofAffect = SharedCast<LocalizeCmd_SkillAffect>(command))
            if (const auto row = GameDB::Instance()->FindSkillAffect(ofAffect->_targetSkillAffect))
                args.push_back(
                    AttackInfoAffect::GetLocalizeStringValue(ofAffect->_field, true, row, nullptr));
    }
    return args;
}

std::string ActorSkillData::GetLocalizeStringValue(LocalizeSkillParam field, const Skill& skilldata,
                                                   bool bIsScriptValue, const SkillRow& script) {
    // A missing skill is an error only when live values are wanted; a missing row is not, as Bare
    // then supplies zeros.
    if (!skilldata && !bIsScriptValue) {
        Log::Error(FormatText("--localize : {0} skilldata is null", field));
        return {};
    }
    const std::string text = bIsScriptValue ? ValueText(field, Bare(script)) : ValueText(field, *skilldata);
    // An empty value gets no color, or the text would hold a pair of tags around nothing.
    return text.empty() ? text : GetColoredString(field, text);
}

AttackInfoAffect ActorSkillData::GetAttackInfoAffect(const LocalizeCmd_Skill& localizeSkill,
                                                     bool bIsScriptValue, const SkillRow& skillscript,
                                                     const Skill& skilldata) {
    using Self = ActorSkillData;
    // One entry per affect, in the order that AffectIndex counts, with the user's own last. A new
    // affect needs its place in both.
    constexpr struct {
        int32_t (Self::*id)() const;
        UpgradeIDs (Self::*upgrades)() const;
        int32_t (Self::*level)() const;
    } slots[] = {{&Self::GetAffectSkillID1, &Self::GetAffectUpgradeID1, &Self::GetAffect1Level},
                 {&Self::GetAffectSkillID2, &Self::GetAffectUpgradeID2, &Self::GetAffect2Level},
                 {&Self::GetAffectSkillID3, &Self::GetAffectUpgradeID3, &Self::GetAffect3Level},
                 {&Self::GetSelfAffectSkillID, &Self::GetSelfAffectUpgradeID, &Self::GetSelfAffectLevel}};
    AttackInfoAffect affect;
    // Must come before the table is used, because AffectIndex gives -1 for other fields.
    if (!IsSkillAffectParam(localizeSkill._field)) return affect;
    const auto& slot = slots[AffectIndex(localizeSkill._field)];
    const Shared<GameDB> db = GameDB::Instance();
    // The row is used only if there is one; otherwise a skill that was passed in is used, and with
    // neither the affect stays as constructed.
    if (bIsScriptValue && skillscript) {
        affect.JustInitUpgradeAffect(db->FindSkillAffect((Bare(skillscript).*slot.id)()), {}, 1);
    } else if (skilldata) {
        DataRows<GDS_SkillAffect> upgrades;
        // Upgrade ids without a row are left out; the others keep their order.
        for (const int32_t id : (*skilldata.*slot.upgrades)())
            if (const auto row = db->FindSkillAffect(id)) upgrades.push_back(row);
        affect.JustInitUpgradeAffect(db->FindSkillAffect((*skilldata.*slot.id)()), upgrades,
                                     (*skilldata.*slot.level)());
    }
    return affect;
}

// The color is an opening tag, so the closing one is added only together with it.
std::string ActorSkillData::GetColoredString(LocalizeSkillParam field, const std::string& val) {
    const std::string color = LocalizeMgr::Instance()->GetSkillKeyColor(field);
    return color.empty() ? val : color + val + "</color>";
}

bool ActorSkillData::IsSkillAffectParam(LocalizeSkillParam field) { return AffectIndex(field) >= 0; }
