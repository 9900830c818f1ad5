/*
 * Decides which skill a unit uses next and on whom, and leaves the answer as the able skill and
 * the unit's action target. Heroes go through a fixed order that ends in the normal attack; other
 * units ask their AI first and fall back on the same attack. On the usual way through TrySkill, a
 * candidate has to pass the state checks, a target search and the rules for its kind before Choose
 * sets it. The search refills the shared target lists even if the candidate is refused afterwards,
 * so they belong to the skill that was tried last.
 */
#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/ActorSkillState.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "roster/heroes/ActorSkillData.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/windows/UIMgr.h"

static constexpr int32_t comboLength = 3;

static Ref<Actor> FirstOf(const ActorRefs& units) { return units.empty() ? nullptr : units.front(); }

// An index outside the list gives null, so the combo may ask for attacks that a unit does not
// have.
static Shared<SkillInfo> SkillAt(const SkillList& skills, int32_t index) {
    return index >= 0 && index < std::ssize(skills) ? skills[index] : nullptr;
}

bool ActorSkill::SelectSkill() {
    if (_owner.isPlayerType() && !_owner.isEventActor()) {
        SelectHeroSkill();
        return true;
    }
    if (_actorAI->SelectAI()) return true;
    SelectAttackSkill();
    return AbleAutoSkill() != nullptr;
}

void ActorSkill::SelectHeroSkill() {
    // Automatic skills come before the reserved one, which waits until none of them can be used.
    for (const Skill& skill : GetSkillList(GDE_SkillType::Auto))
        if (TrySkill(skill)) return;
    if (_ReserveSkill && TrySkill(_ReserveSkill)) return;

    // While a reserved active skill waits, the hero saves its energy for it.
    const bool isSaving = _ReserveSkill && _ReserveSkill->Script->SkillType != GDE_SkillType::Ultimate;
    // A reserved skill that failed above stays reserved and is tried again at the next choice. A
    // reserved ultimate does not hold the active skills back.
    if (_isAuto && !isSaving && SelectSkillBasedCool(ActiveSkillList())) return;
    SelectAttackSkill();
}

// More than a question: on success the skill and its target are already set.
bool ActorSkill::TrySkill(const Skill& skill) {
    return SelectSkill(skill->Script->ID, true, false) != nullptr;
}

ActorSkill::Skill ActorSkill::SelectSkill(int32_t skillID, bool bCheckCoolAndEnergy, bool skipCheckState) {
    const DataRef<ProgramSkillScript> row = GameDB::Instance()->FindProgramSkill(skillID);
    if (!row || row->SkillType == GDE_SkillType::Passive || row->SkillType == GDE_SkillType::Leader)
        return nullptr;
    const Skill skill = _hasSkill.FindSkill(row);
    if (!skill) return nullptr;
    // Normal attacks skip the state checks, so a charm or a skill ban does not stop them here.
    // With skipCheckState, cool-down and energy go unchecked too, whatever bCheckCoolAndEnergy
    // says.
    if (row->SkillType != GDE_SkillType::Attack && !skipCheckState &&
        !ActorSkillState::CheckSkillStateToSelect(&_owner, skill, bCheckCoolAndEnergy))
        return nullptr;

    const SkillData& data = skill->_equipSkillData;
    // The rules below are judged on the first target, so the search has to come before them.
    const Ref<Actor> target = FirstOf(FindTargetList(data));
    if (!target || !ActorSkillState::CheckAffectToSelect(&_owner, skill, target)) return nullptr;

    // By himself nobody buffs before a fight, heals the unhurt, nor rushes at a target that need not be closed in on.
    // Once chosen, a rush holds a little longer.
    const bool isAskedFor = skill == _ReserveSkill;
    if (!isAskedFor && _isAuto && IsBuffAndNoFightState(skill)) return nullptr;
    if (!isAskedFor && Helper_Skill::IsHeal(data->GetSkillResultType()) &&
        target->actorStatus().GetCurHPRatio() >= 1)
        return nullptr;
    if (!isAskedFor && Helper_Skill::IsRushTendency(data->GetSkillResultType())) {
        // With a range of 5, a rush is refused for a target within 5, but once it is the able
        // skill only within 4. Without that margin, a unit closing in would drop the rush as soon
        // as it crossed the edge.
        const float range =
            _owner.GetSkillRange(data, false, false) - (skill == AbleAutoSkill() ? 1.0f : 0.0f);
        if (_owner.IsTargetInAttackRange(target, range)) return nullptr;
    }
    Choose(skill, target);
    return skill;
}

// The target may be null when the normal attack finds nobody; the skill is set all the same.
void ActorSkill::Choose(const Skill& skill, const Ref<Actor>& target) {
    _owner.SetActionTarget(target);
    _hasSkill.SetAbleSkill(skill);
}

void ActorSkill::SelectAttackSkill() {
    Skill attack = GetAttackSkill(GetNextAttackSkillIndex());
    // A unit with only three attacks asks for index 3, 4 or 5 in a rage, finds nothing there and
    // gets attack 0 each time.
    if (!attack) attack = GetAttackSkill(0);
    if (attack)
        Choose(attack, FirstOf(FindTargetList(attack->_equipSkillData)));
    else
        _owner.SetActionTarget(nullptr);
}

bool ActorSkill::SelectSkillBasedCool(const SkillList& skillList) {
    // The order of the list is the priority, as the search stops at the first skill that TrySkill
    // accepts.
    return std::ranges::any_of(skillList,
                               [&](const Skill& skill) { return !skill->isCool && TrySkill(skill); });
}

ActorSkill::Skill ActorSkill::GetNextSkillBasedCool(const SkillList& skillList) {
    Skill next;
    // A ready skill wins at once, wherever it stands. Otherwise remaining times of 4, 2 and 2 give
    // the second skill, since a tie keeps the earlier one. An empty list gives null.
    for (const Skill& skill : skillList) {
        if (!skill->isCool) return skill;
        if (!next || skill->GetRemainedCoolTime() < next->GetRemainedCoolTime()) next = skill;
    }
    return next;
}

bool ActorSkill::IsBuffAndNoFightState(const Skill& skill) const {
    const ActorSkillData& data = *skill->_equipSkillData;
    // False lets the buff through, so without a stage it is not held back.
    if (!_owner.isPlayerType() || !_owner.battleStage() ||
        !Helper_Skill::IsActiveTypeSkill(data.GetSkillType()) ||
        !Helper_Skill::IsBuffSkill(data.GetDamageType(), data.GetTargetType()))
        return false;
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : _owner.battleStage()->GetStandingActors(side))
            if (IsFightState(unit->curState)) return false;
    return true;
}

bool ActorSkill::IsFightState(ActorStateType state) {
    // Relies on the order of ActorStateType: a state added between Attack and Mesmerization counts
    // as fighting, too.
    return (state >= ActorStateType::Attack && state <= ActorStateType::Mesmerization) ||
           state == ActorStateType::SpecialSkill || state == ActorStateType::WaitToDie;
}

// The prologue keeps the ultimate skill for the moment at which it asks for it.
static bool IsUltimateHeldBack() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    if (!tutorials->IsPlayingFirstTutorial() ||
        tutorials->curTutorialID() != TutorialMgr::_lastPrologueTutorialID)
        return false;
    const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow();
    // The skill is also held back while there is no tutorial window.
    return !window || window->GetCurTaskType() != static_cast<int32_t>(TutorialTaskType::TouchButton);
}

bool ActorSkill::IsReservedSkillReady() const {
    // This fails for an empty reserve as well, so the skill can be read below.
    if (!ActorSkillState::CheckSkillStateToSelect(&_owner, _ReserveSkill, true)) return false;
    ActorSkillTarget lists;  // the skill in use keeps its own
    lists.Init(&_owner);
    const Ref<Actor> target =
        FirstOf(FindTargetsInto(lists, _ReserveSkill->_equipSkillData, GDE_TargetPriorityType::None));
    return target && ActorSkillState::CheckAffectToSelect(&_owner, _ReserveSkill, target);
}

void ActorSkill::SetReserveSkill(const Skill& skillinfo) {
    // A refused ultimate leaves the earlier reserve in place. Null passes this test and clears the
    // reserve.
    if (skillinfo && skillinfo->Script->SkillType == GDE_SkillType::Ultimate && IsUltimateHeldBack()) return;
    _ReserveSkill = skillinfo;
    if (skillinfo) _owner.InduceToReselectSkill();  // or he would still use the one that he is walking up for
}

int32_t ActorSkill::GetNextAttackSkillIndex() const {
    const bool isRaging =
        _owner.actorAffect().FindAffect_ByConditionType(GDE_ConditionType::Buff_RageOfSlain) != nullptr;
    // A rage turns 0 to 2 into 3 to 5. The stored index stays within 0 to 2, so the combo keeps
    // its step when a rage begins or ends.
    return _NextAttackSkillIndex + (isRaging ? comboLength : 0);
}

void ActorSkill::IncreaseNextAttackSkillIndex() {
    _prevAttackSkillIndex = _NextAttackSkillIndex++;
    // Wraps early for a short combo: with two attacks the index runs 0, 1, 0, because there is no
    // attack at 2.
    if (_NextAttackSkillIndex >= comboLength || !GetAttackSkill(_NextAttackSkillIndex))
        _NextAttackSkillIndex = 0;
}

void ActorSkill::ResetNextAttackSkillIndex() {
    if (_owner.isPlayerType()) _NextAttackSkillIndex = _prevAttackSkillIndex = 0;
}

ActorSkill::Skill ActorSkill::GetAttackSkill(int32_t index) const {
    return SkillAt(GetSkillList(GDE_SkillType::Attack), index);
}

void ActorSkill::IncreaseNextActiveSkillIndex() {
    // Without active skills the index goes straight back to 0.
    if (++_NextActiveSkillIndex >= std::ssize(ActiveSkillList())) _NextActiveSkillIndex = 0;
}

bool ActorSkill::SelectEnergyBasedRandomSkill(const SkillList& skillList) {
    SkillList costly, free;
    for (const Skill& skill : skillList)
        (skill->_equipSkillData->GetEnergyCost() > 0 ? costly : free).push_back(skill);
    // Skills with a cost are tried only from a set share of the maximum energy on. Below it, or
    // when none of them can be used, the free ones get their turn.
    const bool canSpend = ExtendMath::Percent(GetMaxSkillEnergy(), _fCurSkillEnergy) >=
                          ExtendMath::Percent(100.0f, GameDB::AutoSkillResource);
    return (canSpend && TryFromRandomStart(costly)) || TryFromRandomStart(free);
}

bool ActorSkill::TryFromRandomStart(const SkillList& skills) {
    const size_t start = RandomizerBattle::Pick(skills.size());
    // Tries each skill at most once: four skills and a start of 2 give the order 2, 3, 0, 1. An
    // empty list never reaches the modulo, which would divide by 0.
    for (size_t i = 0; i < skills.size(); ++i)
        if (TrySkill(skills[(start + i) % skills.size()])) return true;
    return false;
}

// Leaves the index where it is, while SelectActiveSkill moves it on after a success.
bool ActorSkill::SelectNextActiveSkill(const SkillList& skillList) {
    const Skill skill = SkillAt(skillList, _NextActiveSkillIndex);
    return skill && TrySkill(skill);
}

bool ActorSkill::SelectActiveSkill(int32_t index, const Skill& reserve) {
    if (!SelectWithTargets(reserve ? reserve : SkillAt(ActiveSkillList(), index))) return false;
    IncreaseNextActiveSkillIndex();
    return true;
}

bool ActorSkill::SelectUltimateSkill(int32_t, const Skill& reserve) {
    return SelectWithTargets(reserve ? reserve : SkillAt(UltimateSkillList(), 0));
}

// Fails for a null skill, so callers can pass on what SkillAt finds. The rules of SelectSkill for
// buffs, heals and rushes do not apply here.
bool ActorSkill::SelectWithTargets(const Skill& skill) {
    if (!ActorSkillState::CheckSkillStateToSelect(&_owner, skill, true)) return false;
    const Ref<Actor> target = FirstOf(FindTargetList(skill->_equipSkillData));
    if (target) Choose(skill, target);
    return target != nullptr;
}

ActorRefs& ActorSkill::FindTargetList(const SkillData& skilldata, GDE_TargetPriorityType forceFindType) {
    return FindTargetsInto(_skillTarget, skilldata, forceFindType);
}

ActorRefs& ActorSkill::FindTargetsInto(ActorSkillTarget& lists, const SkillData& skilldata,
                                       GDE_TargetPriorityType forceFindType) const {
    lists.FindTargetGroup(skilldata);
    Ref<Actor> compelled = _owner.GetCurTarget(false);
    // The current target is kept only if this skill could be aimed at him; an enemy is not forced
    // on a skill for friends. Range is not checked, so the answer may still be out of reach.
    if (std::ranges::count(lists._TargetGroup, compelled) == 0) compelled = nullptr;
    return lists.FindTargetList(skilldata, compelled, false, forceFindType);
}

// mainTarget is a copy, so the front of TargetList() can be passed in although the search refills
// that list. Skills with a single target leave the lists untouched.
void ActorSkill::UpdateNearTargets(const SkillData& skilldata, Ref<Actor> mainTarget, bool checkSkillRange) {
    if (skilldata->GetMaxMultiTarget() <= 1) return;
    _skillTarget.FindTargetGroup(skilldata);
    _skillTarget.FindTargetList(skilldata, mainTarget, checkSkillRange, GDE_TargetPriorityType::None);
}

const ActorRefs& ActorSkill::FindTargetGroup(const SkillData& skilldata) {
    _skillTarget.FindTargetGroup(skilldata);
    return TargetGroup();
}

Ref<Actor> ActorSkill::GetCurFirstTarget() const { return FirstOf(TargetList()); }

bool ActorSkill::isBuff(const Ref<Actor>& actor) const {
    return std::ranges::count(GetCurAllTargets(), actor) > 0;
}

// Answers a copy, because the next temporary search, GetNewTarget included, overwrites the list
// behind it.
ActorRefs ActorSkill::GetTempTargets(float range, ActorType actorType) {
    return _skillTarget.FindTempTargets(range, actorType);
}

// Null when no unit fits. The unit's action target stays as it is; setting the new one is left to
// the caller.
Ref<Actor> ActorSkill::GetNewTarget(const Ref<Actor>& mainTarget, float angle, float addRange,
                                    const SkillData& skilldata) {
    return _skillTarget.ReFindMainTarget(mainTarget, angle, addRange, skilldata);
}
