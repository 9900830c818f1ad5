/*
 * Answers yes-or-no questions about skill rows, targets and hits, and keeps a little state that is
 * shared by the whole battle rather than held per unit. Most of the questions depend on their
 * arguments alone. The shared state is the running skill id, the list of units entered by
 * UseSkill, and the slow flag with its two counters. UseSkill is the way into that list and runs
 * SkillCountCheck on entry, while CheckUseSkillActor, LastUseSkillActor, useingSkill and
 * SlowEffect only read what it left behind.
 */
#include "battle/combat/Helper_Skill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleSkillInterrupt.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "battle/states/targeting/SkillTargetComparer.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorSkillData.h"

static Lasting<int32_t> _firedSkillInstID;
static Lasting<ActorRefs> UseSkillActors;
// Describes the latest entry only: each SkillCountCheck overwrites it, for either side.
static Lasting<bool> _slow;
static Lasting<int32_t> playerSkillCount, enemySkillCount;

int32_t Helper_Skill::IncFiredSkillInstID() { return ++*_firedSkillInstID; }

// Gives the id drawn last by any unit, so a skill that needs its own id later has to keep the
// value IncFiredSkillInstID returned.
int32_t Helper_Skill::GetCurFiredSkillInstID() { return *_firedSkillInstID; }

bool Helper_Skill::IsPassiveSkillFSM(const Script& script) {
    return script && script->SkillType == GDE_SkillType::Passive;
}

bool Helper_Skill::IsForceFirstTargetForward(const Script& script) { return script && script->SetFront; }

bool Helper_Skill::IsNeedAnimation(const Script& script) {
    // A missing script counts as needing an animation. With a script, Active, Auto and Attack do,
    // while Ultimate and Passive do not.
    return !script || (IsActiveTypeSkill(script->SkillType) && script->SkillType != GDE_SkillType::Ultimate);
}

bool Helper_Skill::IsNormalAttack(const Shared<SkillInfo>& skill) {
    // An empty skill is simply no normal attack, but a skill that is passed must already have its
    // _equipSkillData.
    return skill && skill->_equipSkillData->GetSkillType() == GDE_SkillType::Attack;
}

bool Helper_Skill::IsBuffSkill(GDE_DamageType dmgType, GDE_TargetType targetType) {
    return dmgType == GDE_DamageType::None &&
           (targetType == GDE_TargetType::Self || targetType == GDE_TargetType::Friend);
}

bool Helper_Skill::IsActiveTypeSkill(GDE_SkillType skilltype) {
    using enum GDE_SkillType;
    return skilltype == Active || skilltype == Auto || skilltype == Attack || skilltype == Ultimate;
}

bool Helper_Skill::IsHeal(GDE_SkillResultType type) {
    return type == GDE_SkillResultType::Heal || type == GDE_SkillResultType::HealByMaxHP;
}

bool Helper_Skill::IsCC_ForceMove(GDE_SkillResultType rettype) {
    using enum GDE_SkillResultType;
    return rettype == Pull || rettype == KnockBack || rettype == RushKnockBack;
}

bool Helper_Skill::IsValidHit(HitType hittype, bool includeHeal) {
    return hittype == HitType::Critical || hittype == HitType::Normal ||
           (includeHeal && hittype == HitType::Heal);
}

bool Helper_Skill::IsEnemyTargetType(GDE_TargetType targettype) {
    using enum GDE_TargetType;
    return targettype == Enemy || targettype == ExceptMainEnemy || targettype == ExceptSplashMain;
}

bool Helper_Skill::IsTargetType(GDE_TargetType targettype, const Unit& owner, const Unit& target) {
    if (!owner || !target) return false;
    // Friend includes the owner himself and OtherFriend leaves him out. Enemy goes by the side the
    // owner targets, not by a mere difference of sides. Boss looks at the grade alone, whichever
    // side the target is on. The types not listed, such as ExceptMainEnemy, match nobody here,
    // although IsEnemyTargetType accepts them.
    switch (targettype) {
        case GDE_TargetType::Self: return target == owner;
        case GDE_TargetType::Friend: return target->actorType() == owner->actorType();
        case GDE_TargetType::Enemy:
            return target != owner && target->actorType() == owner->GetActorTargetType();
        case GDE_TargetType::All: return true;
        case GDE_TargetType::Boss: return target->actorScript()->ActorGradeType == GDE_ActorGradeType::Boss;
        case GDE_TargetType::OtherFriend: return target != owner && target->actorType() == owner->actorType();
        default: return false;
    }
}

bool Helper_Skill::CheckValidSkillAttackSync(Actor& owner, ActorSkillData& skill, ANIM_STATE eAnimState) {
    using enum GDE_SkillFireType;
    const GDE_SkillFireType type = skill.GetSkillFireType();
    if (!owner.IsMasterActor() && (type == Melee || type == Projectile || type == InstantRange)) {
        const ActorAnimation& animation = owner.actorAnimation();
        // Both kinds of event are added up: a clip with one PROJECTILE and two HIT events gives a
        // count of 3. Other fire types, and master actors, keep the count they had.
        const int32_t events = animation.GetTotalEventCount(eAnimState, ANIMEVENT_TYPE::PROJECTILE) +
                               animation.GetTotalEventCount(eAnimState, ANIMEVENT_TYPE::HIT);
        skill.SetMultiFireCount(std::max(1, events));  // a clip without any strikes once, at its end
    }
    return true;
}

void Helper_Skill::SortDistance(const Unit& attacker, ActorRefs& targets) {
    if (!Stands(attacker)) return;
    // The distance is stored on the target itself, so sorting for another attacker overwrites it.
    // It has to be fresh for every target before the comparer runs.
    for (const Unit& target : targets)
        if (target) target->distanceOfSkillTarget = attacker->GetDistance(target);
    SkillTargetComparer::GetDistance().Sort(targets);
}

void Helper_Skill::CancelActiveSkill(const Unit& target) {
    if (target) BattleSkillInterrupt::Show(target);
}

void Helper_Skill::DeactiveCounterSkill(const Unit& target) {
    if (!target || !target->battleStage()) return;
    // Only heroes that are standing and own a counter skill are told, and the target goes along so
    // that they know whose cast it concerns.
    for (const Unit& hero : target->battleStage()->GetStandingActors(ActorType::Player))
        if (hero->actorSkill().CounterSkill()) hero->eventHandle().OnChangeCanuseCounterSKill(false, target);
}

void Helper_Skill::FindCastingEnemy(const Unit& owner) {
    if (!owner || !owner->battleStage()) return;
    for (const Unit& enemy : owner->battleStage()->GetStandingActors(ActorType::Enemy))
        if (enemy->curState == ActorStateType::SkillCast) return ActiveCounterSkill(enemy);
}

void Helper_Skill::UseSkill(const Unit& owner) {
    // A unit that was already entered is erased and the call ends there, so leaving neither counts
    // as a use nor touches the slow flag. This also keeps a unit from being in the list twice.
    if (std::erase(*UseSkillActors, owner) > 0) return;
    SkillCountCheck(owner);
    UseSkillActors->push_back(owner);
}

void Helper_Skill::SkillCountCheck(const Unit& owner) {
    constexpr int32_t userCount = 5, enemyCount = 0;
    // Each side has its own counter, raised before it is compared. Counting from zero, heroes get
    // 1 to 4 without the flag; the fifth sets it and restarts the count. Enemies compare with 0,
    // which a count that starts at 1 does not meet, so an enemy's entry turns the flag off.
    int32_t& count = owner->isPlayerType() ? *playerSkillCount : *enemySkillCount;
    *_slow = ++count == (owner->isPlayerType() ? userCount : enemyCount);
    if (*_slow) count = 0;
}

bool Helper_Skill::CheckUseSkillActor(const Unit& owner) {
    return std::ranges::count(*UseSkillActors, owner) > 0;
}

bool Helper_Skill::LastUseSkillActor(const Unit& owner) {
    // The list must be known to hold something before back() is read, which is undefined on an
    // empty one. Entries are appended, so the back is the latest unit still entered.
    return useingSkill() && UseSkillActors->back() == owner;
}

bool Helper_Skill::useingSkill() { return !UseSkillActors->empty(); }

bool Helper_Skill::SlowEffect() { return *_slow; }

std::string Helper_Skill::FindSpecialBGEffectNeme(int32_t actorID) {
    const int32_t bundle = Helper_Actor::GetBundleID(actorID);
    // An id without a bundle skips the lookup. Only the first row counts, and no rows give an
    // empty name.
    const auto rows = bundle > 0 ? GameDB::Instance()->FindSpecialSkillList(bundle) : nullptr;
    return rows && !rows->empty() ? rows->front()->BG_Change : "";
}

int32_t Helper_Skill::FindLeaderSKillArea(const Script& _script) {
    // The element is asked first and wins over the contents: a Fire skill for the Arena gives 7,
    // not 2. The script must be valid, as it is read unchecked.
    switch (_script->ReqElement) {
        case GDE_ReqElement::Fire: return 7;
        case GDE_ReqElement::Water: return 6;
        case GDE_ReqElement::Earth: return 8;
        default: break;
    }
    switch (_script->ReqContents) {
        // Without a contents limit, 9 is given only if there is no element either; an element not
        // handled above ends up as 0.
        case GDE_ReqContents::None: return _script->ReqElement == GDE_ReqElement::None ? 9 : 0;
        case GDE_ReqContents::EndlessTower: return 1;
        case GDE_ReqContents::Arena: return 2;
        case GDE_ReqContents::GuildRaid:
        case GDE_ReqContents::GuildSiege: return 3;
        case GDE_ReqContents::Expedition: return 4;
        case GDE_ReqContents::SpecialDungeon: return 5;
        default: return 0;
    }
}
