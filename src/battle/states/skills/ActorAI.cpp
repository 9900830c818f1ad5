/*
 * Decides which skill an AI-steered unit uses next and suspends passive skills while a break
 * lasts. Init turns the table rows into rule elements sorted by priority. SelectAI then leaves its
 * result in _selectedSkill and _selectedAI, and OnSkillStart must follow with the same skill
 * before the rule is spent and its chain armed. The break half is separate: OnBreak takes
 * abilities away and remembers their skills in _suspendedSkillIDs, and OnChangedAffect gives them
 * back.
 */
#include "battle/states/skills/ActorAI.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTriggerBase.h"
#include "battle/hud/BattleUI.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "roster/Helper_Ability.h"
#include "roster/heroes/ActorSkillData.h"

// A rule without text starts with _bAlarm off, so PrintAlarmMsg never needs to test for an empty
// message.
ActorAIElem::ActorAIElem(const DataRef<GDS_Actor_AI>& script)
    : _bAlarm(!script->AlarmMsg.empty()), _script(script) {}

// With ReqAILevel 3, a rule fits levels 3, 4 and up, or level 3 alone if OnlyWorkThisLevel is set.
// It is static because ActorHasSkill asks it about plain table rows, before any ActorAIElem
// exists.
bool ActorAIElem::FitsLevel(const GDS_Actor_AI& rule, int32_t aiLevel) {
    return rule.OnlyWorkThisLevel ? rule.ReqAILevel == aiLevel : rule.ReqAILevel <= aiLevel;
}

bool ActorAIElem::CheckAILevel(int32_t ownerAILevel) const {
    return _bValid && FitsLevel(*_script, ownerAILevel);
}

// Nothing turns _bValid on again, so a spent rule stays out until Init builds new elements.
void ActorAIElem::Spend() {
    if (!_script->IsRepeatable) _bValid = false;
}

void ActorAI::Init(const Ref<Actor>& owner) {
    _owner = owner;
    _ais.clear();
    if (const auto rules = GameDB::Instance()->GetActorAIs(owner->actorScript()->AIGroupID))
        for (const DataRef<GDS_Actor_AI>& rule : *rules) _ais.push_back(MakeShared<ActorAIElem>(rule));
    // SelectByPriority needs equal priorities side by side, lowest number first. The stable sort
    // keeps table order within a priority, which decides the order of phase changes and which rule
    // FindAI returns.
    std::ranges::stable_sort(_ais, {}, [](const Rule& ai) { return ai->_script->Priority; });
    _listening.Add(owner->eventHandle().eventChangedSkillAffect, Bind<&ActorAI::OnChangedAffect>(this));
}

void ActorAI::Release() {
    _selectedSkill = nullptr;
    _selectedAI = _nextChainAI = nullptr;
    _listening.End();
}

// The party is on its last walk, out of the sector.
static bool IsLeaving(const Ref<BattleStage>& stage) {
    const Ref<BattleTriggerBase> trigger = stage ? stage->GetCurBattleTrigger() : nullptr;
    return trigger && trigger->GetTriggerType() == BATTLE_TRIGGER_TYPE::PlayerGoalEachActor &&
           stage->IsLastTrigger(trigger);
}

// Clears the last choice first, so a false result never leaves an old skill behind.
bool ActorAI::SelectAI() {
    _selectedSkill = nullptr;
    _selectedAI = nullptr;
    if (_owner->isEventActor() && IsLeaving(_owner->battleStage())) return false;

    // Must precede the choice, because rules are filtered by phase: a unit that has just crossed
    // an HP limit already picks from its new phase in this call.
    ApplyPhaseChanges();
    // The exchange empties _nextChainAI before the attempt, so a chained rule gets one try. If
    // that fails, the normal choice by priority follows.
    if (_nextChainAI && SelectAI(std::exchange(_nextChainAI, nullptr), true)) return true;
    return SelectByPriority();
}

// Does not stop at the first match. If rules for 50% and 20% HP both hold, both are applied in
// sorted order and the phase of the later one remains.
void ActorAI::ApplyPhaseChanges() {
    for (const Rule& ai : _ais)
        if (ai->CheckAILevel(_owner->_aiLevel) &&
            ai->_script->AIActionType == GDE_AIActionType::ChangePhase && CheckAICondition(*ai->_script))
            ChangePhase(ai);
}

void ActorAI::ChangePhase(const Rule& ai) {
    _owner->actorStatus().SetPhase(ai->_script->AIActionParam);
    ai->Spend();
    PrintAlarmMsg(ai);
}

// Goes through the sorted rules one priority at a time and moves to the next only when no rule of
// the current one yields a skill.
bool ActorAI::SelectByPriority() {
    std::vector<Rule> candidates;
    for (auto next = _ais.begin(); next != _ais.end();) {
        candidates.clear();
        const int32_t priority = (*next)->_script->Priority;
        // The iterator also steps over rules that fail the level check, which keeps them out of
        // the draw and still brings the outer loop to its end.
        for (; next != _ais.end() && (*next)->_script->Priority == priority; ++next)
            if ((*next)->CheckAILevel(_owner->_aiLevel)) candidates.push_back(*next);
        if (candidates.empty()) continue;

        // A random start with wrap-around gives each candidate one try: with 3 candidates and
        // start 2 the order is 2, 0, 1.
        const size_t start = RandomizerBattle::Pick(candidates.size());
        for (size_t i = 0; i < candidates.size(); ++i)
            if (SelectAI(candidates[(start + i) % candidates.size()], false)) return true;
    }
    return false;
}

// True only if a skill was chosen. Alarms, phase changes and unregistering take effect here but
// return false, so the caller goes on looking. A rule with Phase 0 works in every phase.
bool ActorAI::SelectAI(Rule ai, bool chainAI) {
    const GDS_Actor_AI& rule = *ai->_script;
    if (!ai->CheckAILevel(_owner->_aiLevel)) return false;
    if (rule.Phase > 0 && rule.Phase != _owner->actorStatus().GetPhase()) return false;
    // CheckAICondition gives false for the Chain condition, so such a rule can only get past here
    // as a chained one.
    if (!chainAI && !CheckAICondition(rule)) return false;

    switch (rule.AIActionType) {
        case GDE_AIActionType::AlarmMsg:
            PrintAlarmMsg(ai);
            ai->Spend();
            return false;
        // ApplyPhaseChanges cannot reach a phase change whose condition is Chain, so that one is
        // applied here.
        case GDE_AIActionType::ChangePhase: ChangePhase(ai); return false;
        case GDE_AIActionType::UnregisterSkill:
            UnRegisterSkill(rule.AIActionParam);
            ai->Spend();
            return false;
        default: return SelectSkillOf(ai);
    }
}

bool ActorAI::SelectSkillOf(const Rule& ai) {
    const GDS_Actor_AI& rule = *ai->_script;
    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(rule.AIActionParam);
    if (!skill || !Helper_Skill::IsActiveTypeSkill(skill->SkillType)) return false;

    // UseSkill is the one action that skips the cooldown and energy check.
    const bool checkCoolAndEnergy = rule.AIActionType != GDE_AIActionType::UseSkill;
    _selectedSkill = _owner->actorSkill().SelectSkill(skill->ID, checkCoolAndEnergy, false);
    if (!_selectedSkill) return false;
    // Set only once a skill is found, so rule and skill belong together. The alarm shows now, at
    // the choice, while spending waits for OnSkillStart.
    _selectedAI = ai;
    PrintAlarmMsg(ai);
    return true;
}

// Conditions not listed, such as Chain and OnBreak, give false, which keeps those rules out of the
// choice by priority.
bool ActorAI::CheckAICondition(const GDS_Actor_AI& script) const {
    const auto param = static_cast<float>(script.AIConditionParam);
    switch (script.AIConditionType) {
        case GDE_AIConditionType::None: return true;
        // The parameter is a percentage: 30 holds from a ratio of 0.3 downwards.
        case GDE_AIConditionType::BelowHP: return _owner->actorStatus().GetCurHPRatio() <= param * 0.01f;
        case GDE_AIConditionType::SpawnTime:
            // Counts from the unit's own spawn, cut to a whole number: spawned at 25.7 with
            // parameter 10, the rule holds from 35.
            return _owner->battleStage()->totalPlayTime() >=
                   script.AIConditionParam + static_cast<int32_t>(_owner->_spawnedBattleTime);
        // Compares with the rule's own number, not with the unit's maximum energy.
        case GDE_AIConditionType::OnRageFull: return _owner->actorSkill().GetCurSkillEnergy() >= param;
        default: return false;
    }
}

void ActorAI::OnSkillStart(const Shared<SkillInfo>& skill) {
    // A skill that no rule chose leaves the pending choice as it is.
    if (skill != _selectedSkill || !_selectedAI) return;
    _selectedAI->Spend();
    if (_selectedAI->_script->ChainAIID != 0) SetNextChainAI(_selectedAI->_script->ChainAIID);
    _selectedSkill = nullptr;
    _selectedAI = nullptr;
}

// Zero disarms the chain. If no unspent rule with this id and the Chain condition exists, a chain
// armed earlier stays.
bool ActorAI::SetNextChainAI(int32_t aiID) {
    if (aiID == 0) {
        _nextChainAI = nullptr;
        return false;
    }
    const auto found = std::ranges::find_if(_ais, [&](const Rule& ai) {
        return ai->_bValid && ai->_script->ID == aiID &&
               ai->_script->AIConditionType == GDE_AIConditionType::Chain;
    });
    if (found == _ais.end()) return false;
    _nextChainAI = *found;
    return true;
}

void ActorAI::UnRegisterSkill(int32_t skillID) { _owner->actorSkill().UnRegisterSkill(skillID); }

void ActorAI::OnChangedAffect(const Shared<AttackInfoAffect>& affectInfo, uint32_t, bool _is_added) {
    if (!_owner || !affectInfo || affectInfo->GetAffectConditionType() != GDE_ConditionType::CC_Break) return;
    if (!_is_added) {
        // With two breaks running, the end of the first changes nothing; the passives return with
        // the last.
        if (_owner->actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Break)) return;
        ApplyBreakPassiveAbility();
        _owner->actorStatus().InitBreakTrigger();
    } else if (_owner->battleStage()) {
        if (_owner->isBossActor())
            for (const Ref<Actor>& hero : ActorRefs(_owner->battleStage()->GetActorList(ActorType::Player)))
                if (Stands(hero))
                    hero->actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::BossBreak, _owner);
        _owner->actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::OnBreak);
    }
}

// A break may wait behind other crowd control and never show, or be interrupted and show twice.
void ActorAI::OnBreak() {
    // The list doubles as a flag: while it holds ids the abilities are already gone, and undoing
    // them again would take them twice.
    if (_suspendedSkillIDs.empty()) {
        _suspendedSkillIDs = GetBreakSkillIDs();
        for (const Ability& ability : GetBreakAbilitys())
            _owner->actorAbility().UndoAbility(AbilityFromType::PassiveSkill_Self, ability);
    }
    ActorSkill& skills = _owner->actorSkill();
    // Runs on each call, and the amount is a share of the maximum, not of the energy left.
    skills.UseSkillEnergy(skills.GetMaxSkillEnergy() * GameDB::BreakEnemyResourceReduction);
}

void ActorAI::ApplyBreakPassiveAbility() {
    if (_suspendedSkillIDs.empty()) return;
    // Emptying the list first makes a second call return at once.
    for (const int32_t id : std::exchange(_suspendedSkillIDs, {}))
        _owner->actorAbility().AddPassiveAbility(id);
    if (!_owner->isDie()) _owner->actorStatus().UpdateMaxHP();  // they come back without events
}

std::vector<Ability> ActorAI::GetBreakAbilitys() const {
    std::vector<Ability> abilities, ofSkill;
    for (const int32_t id : GetBreakSkillIDs()) {
        const auto skill = GameDB::Instance()->FindProgramSkill(id);
        if (!skill) continue;
        // Level 1 matches what AddMonsterSkills gives a monster's skills.
        AbilityFinder::FindPassiveAbility(MakeShared<ActorSkillData>(skill, 1), ofSkill);
        abilities.insert(abilities.end(), ofSkill.begin(), ofSkill.end());
    }
    return abilities;
}

std::vector<int32_t> ActorAI::GetBreakSkillIDs() const {
    std::vector<int32_t> ids;
    for (const Rule& ai : _ais)
        if (ai->_bValid && ai->_script->AIConditionType == GDE_AIConditionType::OnBreak &&
            ai->_script->AIActionType == GDE_AIActionType::PauseSkill)
            ids.push_back(ai->_script->AIActionParam);
    return ids;
}

void ActorAI::PrintAlarmMsg(const Rule& ai) {
    // Accepts null because FindAI may find nothing.
    if (!ai || !ai->_bAlarm || !_owner->battleStage()) return;
    if (const Ref<BattleUI> ui = _owner->battleStage()->CurBattleUI) ui->SetAlarmMsg(ai->_script->AlarmMsg);
    // Separate from _bValid, so a repeatable rule can show its text once and still go on choosing
    // its skill.
    if (!ai->_script->AlarmRepeatable) ai->_bAlarm = false;
}

void ActorAI::PrintPassiveProcAlarmMsg(int32_t passiveProcSkillID) {
    PrintAlarmMsg(FindAI(passiveProcSkillID));
}

ActorAI::Rule ActorAI::FindAI(int32_t skillID) const {
    const auto found =
        std::ranges::find(_ais, skillID, [](const Rule& ai) { return ai->_script->AIActionParam; });
    return found == _ais.end() ? nullptr : *found;
}
