#pragma once

#include "battle/states/SkillTypes.h"
#include "data/tables/DataRef.h"
#include "engine/world/Listening.h"
#include "roster/AbilityMap.h"

class AttackInfoAffect;
struct GDS_Actor_AI;

// One rule of one unit.
struct ActorAIElem {
    explicit ActorAIElem(const DataRef<GDS_Actor_AI>& script);

    static bool FitsLevel(const GDS_Actor_AI& rule, int32_t aiLevel);
    bool CheckAILevel(int32_t ownerAILevel) const;  // and it is not spent
    void Spend();                                   // unless it is repeatable

    bool _bValid = true;
    bool _bAlarm;  // its text is still to be shown
    DataRef<GDS_Actor_AI> _script;
};

// Chooses the skills of a monster, or of a hero that an event steers, by the rules of its group in the table
// Actor_AI. ActorSkill makes a new one for each life of the unit.
class ActorAI : public SharedSelf<ActorAI> {
public:
    using Rule = Shared<ActorAIElem>;

    void Init(const Ref<Actor>& owner);
    void Release();

    // Phase changes first, then a chained rule, then all rules by priority. True: the unit's skill handle
    // now has a chosen skill and a target.
    bool SelectAI();
    bool SelectAI(Rule ai, bool chainAI);  // a chained rule skips its condition
    bool CheckAICondition(const GDS_Actor_AI& script) const;
    // Only now a rule is spent and its chain armed: a skill that was chosen may never begin.
    void OnSkillStart(const Shared<SkillInfo>& skill);
    bool SetNextChainAI(int32_t aiID);
    void UnRegisterSkill(int32_t skillID);

    // A break suspends the passive skills that the rules name, until the last break affect has gone.
    void OnChangedAffect(const Shared<AttackInfoAffect>& affectInfo, uint32_t affectSerialId, bool _is_added);
    void OnBreak();
    void OnBreakEnd() {}
    void ApplyBreakPassiveAbility();
    std::vector<Ability> GetBreakAbilitys() const;
    std::vector<int32_t> GetBreakSkillIDs() const;

    void PrintAlarmMsg(const Rule& ai);
    void PrintPassiveProcAlarmMsg(int32_t passiveProcSkillID);
    Rule FindAI(int32_t skillID) const;

    Shared<SkillInfo> _selectedSkill;
    Rule _selectedAI;
    Rule _nextChainAI;

private:
    void ApplyPhaseChanges();
    void ChangePhase(const Rule& ai);
    bool SelectByPriority();
    bool SelectSkillOf(const Rule& ai);

    std::vector<Rule> _ais;  // by priority
    Ref<Actor> _owner;
    Listening _listening;
    std::vector<int32_t> _suspendedSkillIDs;  // whose abilities the running break has taken
};
