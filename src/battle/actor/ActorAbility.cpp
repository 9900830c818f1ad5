/*
 * Adds up a unit's abilities and reports changes of the totals during battle. InitAbility builds
 * the totals in one go, without events; later single changes pass through IncAbility and
 * DecAbility, which tell the event handle the total before and after. What other units' passive
 * skills and affects add is also listed as a set with its source and values, so that the same
 * amounts can be taken off again. The stage's news of units that appear or die starts and ends the
 * grants between units. Lists and totals must change together: a listed set counts as being in the
 * totals.
 */
#include "battle/actor/ActorAbility.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/EquipItemMgr.h"

namespace {

// The three enemy types reach the other side only, Friend the own side only, All both. Any type
// not named here reaches nobody, so such a skill is never granted to another unit.
bool Reaches(GDE_TargetType type, bool isSameSide) {
    using enum GDE_TargetType;
    if (type == Enemy || type == ExceptMainEnemy || type == ExceptSplashMain) return !isSameSide;
    return type == All || (type == Friend && isSameSide);
}

std::vector<Ability> PassiveAbilitiesOf(const Shared<ActorSkillData>& skillData) {
    std::vector<Ability> abilities;
    AbilityFinder::FindPassiveAbility(skillData, abilities);
    return abilities;
}

}  // namespace

bool ActorAbility::Init() {
    const Ref<BattleStage>& stage = _owner.battleStage();
    if (!stage) return false;
    Listen(stage->eventCreatedActor, Bind<&ActorAbility::OnCreatedActor>(this));
    Listen(stage->eventDieActor, Bind<&ActorAbility::OnDeadActor>(this));
    return true;
}

void ActorAbility::Release() {
    ActorHandle::Release();
    Forget();
}

// Totals and lists go together. A set left in a list would later be subtracted from totals that no
// longer contain it. No events are sent, unlike with UndoAbility.
void ActorAbility::Forget() {
    _total_ability.Clear();
    applied_skills.clear();
    applied_affects.clear();
}

// ---- Building the totals ----

void ActorAbility::InitAbility(int32_t defaultHP) {
    _total_ability.Apply(_owner.actorScript(), _owner.actorLevel(), _owner.inFieldRatioAttackPower,
                         _owner.inFieldRatioMagicPower, _owner.inFieldRatioMaxHP,
                         _owner.inFieldRatioEnergyRegen, _owner.inFieldRatioDefense,
                         _owner.inFieldRatioResist);
    if (_owner.isPlayerType()) AddWhatTheHeroOwns();
    _total_ability.AddPassiveAbility(_owner.actorSkill().GetAllSkill(true));
    AddWhatStillHolds();
    // The health comes last because full health can only be read from finished totals.
    _owner.actorStatus().InitDefaultStatus(defaultHP);
}

void ActorAbility::AddWhatTheHeroOwns() {
    const uint64_t serial = _owner.actorServerSerial;
    if (serial == 0) return;  // items that nobody wears have this owner
    for (const Shared<EquipItem>& item :
         EquipItemMgr::Instance()->GetSlotEquipItems(serial, _owner._presetIndex)) {
        _total_ability.AddItemAbility(item, false);
        _total_ability.AddItemJewelAbility(item);
    }
    // A hero who is not found still keeps the item abilities added above; only the talents are
    // left out.
    if (const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial))
        _total_ability.AddActorTalentAbils(hero->actor_talent_list());
}

// What is listed will be taken away one day, so it must be in the new totals too.
void ActorAbility::AddWhatStillHolds() {
    // One lambda serves both lists, as both kinds of set carry a source and a list of abilities.
    // If a listed grant of 30 were not added here, its later undo would take 30 off totals that
    // never held it.
    const auto add = [&](const auto& sets) {
        for (const auto& set : sets)
            for (const Ability& ability : set->abilList)
                _total_ability.IncreaseAbility(set->abilFromType, ability.eAbilType, ability.fAbilValue);
    };
    // Must run before the adding. These sets are dropped without an undo, because the totals were
    // just rebuilt and do not contain them yet. Affects are not filtered this way: they stay
    // although their caster is gone.
    std::erase_if(applied_skills, [](const auto& set) { return !Stands(set->caster); });
    add(applied_skills);
    add(applied_affects);
}

float ActorAbility::GetAbil(GDE_AbilityType type) const { return _total_ability.GetAbil(type); }
const AbilityMap& ActorAbility::abil() const { return _total_ability.total_ability(); }
void ActorAbility::CaptureTo(AbilityMap& copy) const { copy = abil(); }

// ---- Single changes ----

void ActorAbility::IncAbility(AbilityFromType from, GDE_AbilityType type, float value) {
    if (!Helper_Ability::IsValidAbilityType(type)) return;
    // The event carries the totals, not the value that was passed in, so the old total has to be
    // read before the change.
    const float before = GetAbil(type);
    _total_ability.IncreaseAbility(from, type, value);
    _owner.eventHandle().OnChangedAbility(type, before, GetAbil(type));
}

void ActorAbility::DecAbility(AbilityFromType from, GDE_AbilityType type, float value) {
    if (!Helper_Ability::IsValidAbilityType(type)) return;
    const float before = GetAbil(type);
    // The source must be the one under which the value was added; that is why each set remembers
    // its own.
    _total_ability.DecreaseAbility(from, type, value);
    _owner.eventHandle().OnChangedAbility(type, before, GetAbil(type));
}

void ActorAbility::ApplyAbility(AbilityFromType from, const Ability& ability) {
    // A zero changes nothing and would only cause an event. UndoAbility skips it too, so the two
    // stay a matching pair.
    if (ability.fAbilValue != 0) IncAbility(from, ability.eAbilType, ability.fAbilValue);
}

void ActorAbility::UndoAbility(AbilityFromType from, const Ability& ability) {
    if (ability.fAbilValue != 0) DecAbility(from, ability.eAbilType, ability.fAbilValue);
}

void ActorAbility::AddPassiveAbility(int32_t skillID) {
    if (const auto skill = skillID > 0 ? GameDB::Instance()->FindSkill(skillID) : nullptr)
        _total_ability.ApplyPassiveSkillAbility(MakeShared<ActorSkillData>(skill, 1));
}

void ActorAbility::DeletePassiveAbility(const Shared<ActorSkillData>& skillData) {
    // The abilities are looked up again rather than remembered, so this takes off what the skill
    // data yields now, and only from the unit's own passive source.
    for (const Ability& ability : PassiveAbilitiesOf(skillData))
        UndoAbility(AbilityFromType::PassiveSkill_Self, ability);
}

void ActorAbility::RefreshLeaderSkill(const Shared<SkillInfo>& skill) {
    // Without a skill the call still goes on, so that the last leader skill is removed.
    RefreshLeaderSkill(skill ? skill->_equipSkillData : nullptr);
}

void ActorAbility::RefreshLeaderSkill(const Shared<ActorSkillData>& skillData) {
    // Emptying the whole source first keeps the old and the new leader skill from adding up.
    _total_ability.ReleaseAbilityFrom(AbilityFromType::LeaderSkill);
    for (const Ability& ability : PassiveAbilitiesOf(skillData))
        ApplyAbility(AbilityFromType::LeaderSkill, ability);
}

// ---- Passive skills between units ----

// Each pair is handled once, by the unit that was there first.
void ActorAbility::OnCreatedActor(const Ref<Actor>& unit) {
    // With A and B on the field, the arrival of C makes A settle A with C, and B settle B with C.
    // The event about C itself is ignored by C here, or it would grant its skills to itself.
    if (!unit || unit == &_owner) return;
    Undo_passive_ability_from_other_hero(nullptr);  // of those who were taken away alive
    Execute_passive_ability_form_other_hero(*unit, _owner);
    Execute_passive_ability_form_other_hero(_owner, *unit);
    _owner.actorStatus().UpdateDefaultStatus();
}

// A unit's own death wipes everything without events, and its totals stay empty until InitAbility.
// The death of another takes back only what that unit granted.
void ActorAbility::OnDeadActor(const Ref<Actor>& unit) {
    if (unit == &_owner)
        Forget();
    else if (unit)
        Undo_passive_ability_from_other_hero(unit);
}

void ActorAbility::Execute_passive_ability_form_other_hero(Actor& granter, Actor& receiver) {
    if (!Stands(&granter) || !Stands(&receiver)) return;
    const bool isSameSide = granter.actorType() == receiver.actorType();
    // Only activated skills are passed on, and they are judged at this moment: a skill activated
    // later is not granted by this call.
    for (const Shared<SkillInfo>& skill : granter.actorSkill().GetAllSkill(true))
        if (skill->IsActivated && Reaches(skill->_equipSkillData->GetTargetType(), isSameSide))
            Apply_passive_ability_from_other_hero(granter, receiver, *skill);
}

void ActorAbility::Apply_passive_ability_from_other_hero(Actor& granter, Actor& receiver,
                                                         const SkillInfo& skill) {
    std::vector<Ability> abilities = PassiveAbilitiesOf(skill._equipSkillData);
    if (abilities.empty()) return;
    const AbilityFromType from =
        Helper_Ability::ConvertSkillFromTypeToAbilityFromType(false, skill.skillFrom);
    const auto set = MakeShared<Abil_of_passive_ability>(&granter, from, skill.Script);
    set->abilList = std::move(abilities);

    // The set is listed with the receiver, not the giver, since it is the receiver's own handle
    // that hears of the giver's death and undoes it.
    receiver.actorAbility().applied_skills.push_back(set);
    for (const Ability& ability : set->abilList) receiver.actorAbility().ApplyAbility(from, ability);
}

void ActorAbility::Undo_passive_ability_from_other_hero(const Ref<Actor>& dead) {
    // A null argument matches the sets whose caster was released, because Release empties every
    // Ref to a unit.
    const auto isFromDead = [&](const auto& set) { return set->caster == dead; };
    for (const Shared<Abil_of_passive_ability>& set : applied_skills)
        if (isFromDead(set))
            for (const Ability& ability : set->abilList) UndoAbility(set->abilFromType, ability);
    // Erased only after the loop, which still needs the values in the sets.
    std::erase_if(applied_skills, isFromDead);
}

// ---- Affects ----

void ActorAbility::Execute_abil_of_affect_ability(const Ref<Actor>& caster, const Ref<Actor>& affected,
                                                  const Shared<Affect>& affect) {
    // The receiver must stand in any case. The caster must too, unless it is a trigger affect,
    // which may still count after its caster has fallen.
    if (!affect || !Stands(affected) || (!Stands(caster) && !affect->isTriggerAffect)) return;
    // Also with a single stack: an affect that is applied again must not count twice.
    Undo_abil_of_affect_ability(affect->abil);

    const auto from = caster == affected ? AbilityFromType::Affect_Self : AbilityFromType::Affect_Other;
    const auto set = MakeShared<Abil_of_affect_ability>(affected, from, affect);
    // The stack count goes into the search, so the new set stands for all stacks at once. If one
    // stack gives 10 and two give 20, the second application takes off 10 and adds 20: the total
    // is up by 20, not 30.
    AbilityFinder::FindPassiveAbility(affect->attackInfo, static_cast<float>(affect->stack()), set->abilList);
    // With nothing to add, the affect keeps pointing to its old set. That does no harm, since the
    // old set is no longer listed and a later undo ends at once.
    if (set->abilList.empty()) return;
    applied_affects.push_back(set);
    affect->abil = set;
    for (const Ability& ability : set->abilList) ApplyAbility(from, ability);
}

// Taken by value so that the set outlives its removal from the list, which may hold one of the
// last pointers to it.
void ActorAbility::Undo_abil_of_affect_ability(Shared<Abil_of_affect_ability> set) {
    // Being listed is what permits the undo. The entry goes first, so a second call finds nothing
    // and subtracts nothing; an empty pointer is never listed and ends here as well.
    if (std::erase(applied_affects, set) == 0) return;
    for (const Ability& ability : set->abilList) UndoAbility(set->abilFromType, ability);
}
