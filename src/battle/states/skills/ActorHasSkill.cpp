/*
 * Holds a unit's skills in one list per type and follows a skill through its use. Init fills the
 * lists from the hero's owned skills or from the monster's table group, and the rest works on
 * those lists. SetAbleSkill notes the skill to come, StartSkillFire makes it the current one and
 * uses it, and FinishedSkillFire clears both. Stack changes made here are reported through the
 * owner's event handle, so Init must have set the owner first.
 */
#include "battle/states/skills/ActorHasSkill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/sync/ActorAnimSync.h"
#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"

// Releasing first lets Init run again on the same unit without AddSkill rejecting the skills as
// duplicates. The revive skill is cached last, once the lists are full.
void ActorHasSkill::Init(const Ref<Actor>& owner) {
    Release();
    if (owner && owner->actorScript()) {
        _owner = owner;
        if (owner->actorScript()->IsPlayer)
            AddHeroSkills();
        else
            AddMonsterSkills();
    }
    _revivePassiveProc = FindPassiveProcSkill(GDE_PassiveProcType::Revive);
}

void ActorHasSkill::AddHeroSkills() {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(_owner->actorServerSerial);
    if (!hero) return;
    // Locked skills are added too, but not activated.
    for (const Shared<ActorSkillData>& skill : hero->hasSkills())
        AddSkill(skill->script(), SkillFrom::Actor, !skill->IsLocked(), skill);
}

// A skill of the group is added only if some rule names it and fits the unit's AI level: if its
// one rule is for level 3 alone, a unit of level 2 goes without. So _aiLevel must be set before
// Init.
void ActorHasSkill::AddMonsterSkills() {
    const int32_t group = _owner->actorScript()->AIGroupID;
    const auto skills = GameDB::Instance()->GetActorSkills(group);
    const auto rules = GameDB::Instance()->GetActorAIs(group);
    if (!skills || !rules) return;
    for (const Script& skill : *skills) {
        const auto namesIt = [&](const DataRef<GDS_Actor_AI>& rule) {
            return rule->AIActionParam == skill->ID && ActorAIElem::FitsLevel(*rule, _owner->_aiLevel);
        };
        if (std::ranges::any_of(*rules, namesIt)) AddSkill(skill, SkillFrom::Actor, true, nullptr);
    }
}

// Empties the lists but keeps the map entries, so references from GetSkillList stay valid. The
// current and the able skill are not touched here; FinishedSkillFire clears those.
void ActorHasSkill::Release() {
    for (auto& [type, skills] : _ownerSkills) skills.clear();
    _ownerLeaderSkill = _revivePassiveProc = nullptr;
    _owner = nullptr;
    isUsableCounterSKill = false;
}

void ActorHasSkill::AddSkill(const Script& skill_script, SkillFrom _skillFrom, bool isActivated,
                             Shared<ActorSkillData> equipSkill) {
    if (!skill_script) {
        Log::DebugError("invalid skill script!");
        return;
    }
    // Needs the null check above, since the search reads the script's type and id.
    if (IsExistSkill(skill_script)) {
        Log::DebugError("Aleady haved skill. skill_ID: " + std::to_string(skill_script->ID));
        return;
    }
    const GDE_SkillType type = skill_script->SkillType;
    if (type == GDE_SkillType::Upgrade) return;

    if (!equipSkill) equipSkill = MakeShared<ActorSkillData>(skill_script, 1);
    const ANIM_STATE animation = ActorAnimSync::GetSkillAnimState(type, skill_script->SkillAniID);
    if (Helper_Skill::IsNeedAnimation(skill_script))
        Helper_Skill::CheckValidSkillAttackSync(*_owner, *equipSkill, animation);

    const auto skill =
        MakeShared<SkillInfo>(_owner, isActivated, skill_script, animation, _skillFrom, equipSkill);
    _ownerSkills[type].push_back(skill);
    // If a second leader skill is added, this points to the later one, while both stay in the
    // list.
    if (type == GDE_SkillType::Leader) _ownerLeaderSkill = skill;
}

// Pass a pointer of your own, not a reference to a list entry: erasing shifts the entries, and the
// argument is read again afterwards. If the cached revive skill goes, the next one of that kind
// takes its place, or null.
void ActorHasSkill::RemoveSkill(const Shared<SkillInfo>& skill) {
    std::erase(_ownerSkills[skill->Script->SkillType], skill);
    if (skill == _revivePassiveProc) _revivePassiveProc = FindPassiveProcSkill(GDE_PassiveProcType::Revive);
}

const SkillList& ActorHasSkill::GetSkillList(GDE_SkillType skill_type) const {
    // An unknown type yields this shared empty list, so a lookup never adds a map entry.
    static const SkillList none;
    const auto found = _ownerSkills.find(skill_type);
    return found == _ownerSkills.end() ? none : found->second;
}

// Compares ids within the list of the script's type. The script must not be null.
Shared<SkillInfo> ActorHasSkill::FindSkill(const Script& skill_script) const {
    for (const Shared<SkillInfo>& skill : GetSkillList(skill_script->SkillType))
        if (skill->_equipSkillData->GetSkillID() == skill_script->ID) return skill;
    return nullptr;
}

Shared<SkillInfo> ActorHasSkill::FindPassiveProcSkill(GDE_PassiveProcType passiveProcType) const {
    SkillList found;
    FindPassiveProcSkill(passiveProcType, found);
    return found.empty() ? nullptr : found.front();
}

void ActorHasSkill::FindPassiveProcSkill(GDE_PassiveProcType passiveProcType,
                                         SkillList& resultFindList) const {
    // Old contents are dropped, so a caller can reuse its list. The result holds its own pointers
    // and stays intact if a skill is removed meanwhile.
    resultFindList.clear();
    for (const Shared<SkillInfo>& skill : GetSkillList(GDE_SkillType::PassiveProc))
        if (skill->_equipSkillData->GetPassiveProcType() == passiveProcType) resultFindList.push_back(skill);
}

// Clears the old choice first, so a failed search leaves no able skill. Ultimates are not searched
// and need the other overload.
bool ActorHasSkill::SetAbleSkill(const Script& skillscript) {
    _ableAutoSkill = nullptr;
    for (const GDE_SkillType type : {GDE_SkillType::Attack, GDE_SkillType::Active}) {
        for (const Shared<SkillInfo>& skill : GetSkillList(type)) {
            if (skill->Script != skillscript) continue;
            _ableAutoSkill = skill;
            return true;
        }
    }
    return false;
}

void ActorHasSkill::StartSkillFire(Shared<SkillInfo> skill) {
    _curUsingSkill = skill;
    _ableAutoSkill = nullptr;
    // Comes before the report, so that listeners get the stack numbers as they stand after the
    // use.
    skill->UseSkill();
    ReportStack(*skill);
}

void ActorHasSkill::FinishedSkillFire() { _curUsingSkill = _ableAutoSkill = nullptr; }

void ActorHasSkill::IncreaseCurCooltime(int32_t addCurStack) {
    RaiseStacks(&SkillInfo::IncreaseCurStack, addCurStack);
}

void ActorHasSkill::IncreaseMaxCooltime(int32_t addMaxStack) {
    RaiseStacks(&SkillInfo::IncreaseMaxStack, addMaxStack);
}

// Takes the SkillInfo method to call, so that raising current and maximum stacks share one walk,
// and reports each skill after its own change.
void ActorHasSkill::RaiseStacks(void (SkillInfo::*raise)(int32_t), int32_t amount) {
    for (const GDE_SkillType type : {GDE_SkillType::Attack, GDE_SkillType::PassiveProc}) {
        for (const Shared<SkillInfo>& skill : GetSkillList(type)) {
            (*skill.*raise)(amount);
            ReportStack(*skill);
        }
    }
}

void ActorHasSkill::ReportStack(const SkillInfo& skill) {
    _owner->eventHandle().OnChangedSkillStack(skill.Script, skill.CurrStack, skill.MaxStack);
}
