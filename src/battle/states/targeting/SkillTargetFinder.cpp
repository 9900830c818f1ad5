/*
 * Chooses the units that a skill will hit. FindTargetGroup gathers the standing units of the sides
 * that the target type names; FindTargetList then drops those who cannot be attacked, has the rest
 * put in order of priority and takes from the front up to the skill's maximum. The first one taken
 * becomes the base from which the area shapes are measured for the others. The filtered and the
 * ordered list outlive the call and are overwritten by the next one.
 */
#include "battle/states/targeting/SkillTargetFinder.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorMove.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/targeting/AlignPriorityTargetList.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

static bool Contains(const ActorRefs& units, const Ref<Actor>& unit) {
    return std::ranges::find(units, unit) != units.end();
}

static Vector3 Direction(const Actor& from, const Actor& to) {
    return (to.position() - from.position()).Normalized();
}

void SkillTargetFinder::FindTargetGroup(const Unit& owner, const Skill& skilldata, ActorRefs& group) {
    group.clear();
    if (!owner) return;
    // Adds nothing when the owner is on no stage, so the group then stays empty. Without a flag
    // the whole side is taken.
    const auto addSide = [&](ActorType side, ActorFlag flag = ActorFlag::None) {
        if (owner->battleStage()) AddValidActors(group, owner->battleStage()->GetActorList(side), flag);
    };
    switch (skilldata->GetTargetType()) {
        case GDE_TargetType::Self:
            if (Stands(owner)) group.push_back(owner);
            break;
        case GDE_TargetType::Friend: addSide(owner->actorType()); break;
        case GDE_TargetType::Enemy:
        case GDE_TargetType::ExceptMainEnemy:
        case GDE_TargetType::ExceptSplashMain:
            // The two Except types gather the same group as Enemy; whom they leave out is not
            // settled here.
            addSide(owner->GetActorTargetType());
            std::erase(group, owner);  // of the charmed, whose own side this is
            break;
        case GDE_TargetType::All:
            addSide(ActorType::Player);
            addSide(ActorType::Enemy);
            break;
        case GDE_TargetType::Boss: addSide(ActorType::Enemy, ActorFlag::Boss); break;
        case GDE_TargetType::OtherFriend:
            // Goes by isPlayerType(), where Friend goes by actorType(); whoever is not of the
            // player type gets the enemy side.
            addSide(owner->isPlayerType() ? ActorType::Player : ActorType::Enemy);
            std::erase(group, owner);
            break;
        default: break;
    }
}

void SkillTargetFinder::AddValidActors(ActorRefs& destination, const ActorRefs& source, ActorFlag flag) {
    // Appends without clearing, which lets the All type collect both sides in one group. The flag
    // is compared as a whole, not as a bit mask.
    for (const Unit& unit : source)
        if (Stands(unit) && (flag == ActorFlag::None || unit->GetActorFlag() == flag))
            destination.push_back(unit);
}

void SkillTargetFinder::FindTargetList(const Unit& owner, Unit includeTarget, const Skill& skilldata,
                                       bool checkSkillRange, const ActorRefs& group, ActorRefs& result,
                                       GDE_TargetPriorityType forceFindType) {
    result.clear();
    if (!owner || !skilldata || group.empty()) return;
    const int32_t maximum = skilldata->GetMaxMultiTarget();
    if (maximum <= 0) {
        Log::DebugError(FormatText("invalid max multi target! used max multi target: {0} : {1}", maximum,
                                   skilldata->GetInName()));
        return;
    }
    // Filtered before it is ordered, so that a random priority spends no draws on units that
    // cannot be attacked.
    MakeAttackerbleActorList(skilldata, group, _Filltered_Attackerble_ActorList);
    AlignPriorityTargetList::Instance()->AlignPriorityActorList(
        owner, skilldata, _Filltered_Attackerble_ActorList, _Aligned_Priority_ActorList, forceFindType);

    const bool canMove = owner->actorMove().GetMoveSpeed() > 0;
    // Range rules a target out only for an owner without move speed; one who can move may be given
    // a target that is still too far away.
    const auto canReach = [&](const Unit& unit) {
        return canMove || owner->IsTargetInRange(skilldata, false, false, unit);
    };
    // The requested target skips the filter and the area check. Being first in the result, it also
    // becomes the base for the rest.
    if (Stands(includeTarget) && canReach(includeTarget)) result.push_back(includeTarget);

    // Who goes for the nearest stays with the one he is fighting.
    if (result.empty() && skilldata->GetTargetPriorityType() == GDE_TargetPriorityType::Distance) {
        // The condition above reads the skill's own priority, so a forced one does not switch this
        // off. The current target must still be in the ordered list, which means in the group and
        // open to attack.
        const Unit current = owner->GetCurTarget(true);
        if (Stands(current) && owner->IsTargetInRange(skilldata, true, false, current) &&
            Contains(_Aligned_Priority_ActorList, current))
            result.push_back(current);
    }

    for (const Unit& unit : _Aligned_Priority_ActorList) {
        // Targets entered above count too: with a maximum of 3 and a requested target, two places
        // are left.
        if (std::ssize(result) >= maximum) break;
        // The unit entered above usually stands in the ordered list as well and would otherwise
        // take two places.
        if (Contains(result, unit)) continue;
        // While nothing is chosen there is no base, and only the distance is checked. From the
        // second target on, the area shape is measured from the first one, and the additional
        // range is allowed.
        const Unit base = result.empty() ? nullptr : result.front();
        if (checkSkillRange && !IsTargetInRange(*owner, skilldata, base, unit, base != nullptr)) continue;
        if (canReach(unit)) result.push_back(unit);
    }
}

void SkillTargetFinder::FindDistanceAlignedTargetList(const Unit& owner, const Skill& skilldata,
                                                      const ActorRefs& group, ActorRefs& result) {
    MakeAttackerbleActorList(skilldata, group, result);
    Helper_Skill::SortDistance(owner, result);
}

bool SkillTargetFinder::IsAttackerbleSkillTarget(const Unit& victim, const Skill& skilldata) {
    return IsAttackerbleSkillTarget(victim, skilldata->GetTargetType());
}

bool SkillTargetFinder::IsAttackerbleSkillTarget(const Unit& victim, GDE_TargetType targetType) {
    if (!victim || !victim->IsValidTarget(false, true)) return false;
    // The condition protects a unit only from target types that count as aimed at enemies; for the
    // others it stays eligible.
    return !Helper_Skill::IsEnemyTargetType(targetType) || !victim->actorAffect().HasDontAttackMeCondition();
}

void SkillTargetFinder::MakeAttackerbleActorList(const Skill& skilldata, const ActorRefs& source,
                                                 ActorRefs& result) {
    // Source and result must be different lists, since this would empty the source. Missing units
    // fail the test below, so callers may dereference what they get.
    result.clear();
    const GDE_TargetType targetType = skilldata->GetTargetType();
    for (const Unit& unit : source)
        if (IsAttackerbleSkillTarget(unit, targetType)) result.push_back(unit);
}

void SkillTargetFinder::MakeAttackerbleActorList_Front(Actor& owner, const Skill& skilldata,
                                                       const ActorRefs& source, ActorRefs& result,
                                                       const Unit& firstTarget) {
    result.clear();
    // The first target only has to exist; the direction is taken from where the owner faces, not
    // from this unit.
    if (!firstTarget) return;
    MakeAttackerbleActorList(skilldata, source, result);
    const Vector3 forward = owner.actorTransform().GetForward();
    // Drops whoever is more than 90 degrees off the facing direction. One exactly to the side has
    // a product of 0 and stays.
    std::erase_if(result,
                  [&](const Unit& unit) { return Vector3::Dot(Direction(owner, *unit), forward) < 0; });
}

// Splits the way to the target into a part along the line through the base and a part across it.
// The base gives only the direction; how far away it stands does not matter.
static bool ReachesIntoLine(const Actor& owner, const Actor& base, const Actor& target, float range,
                            float width) {
    const Vector3 toBase = base.position() - owner.position();
    const Vector3 toTarget = target.position() - owner.position();
    const float along = Vector3::Dot(toBase.Normalized(), toTarget);
    // Both radii lengthen the line: a range of 5 with two radii of 0.5 reaches a centre 6 ahead.
    // Behind the owner the centre alone decides, so a body that merely overlaps him from there is
    // out.
    if (along < 0 || along > range + target.GetRadius() + owner.GetRadius()) return false;
    // The cross product with up is level and square to the line, so a difference in height does
    // not count as being aside. It has to be normalized, or the distance to the base would scale
    // the result.
    const float lateral = Vector3::Dot(Vector3::Cross(toBase, Vector3::up).Normalized(), toTarget);
    // The width is shared by both sides: with a width of 2 and a radius of 0.5, a centre up to 1.5
    // aside is still hit.
    return std::abs(lateral) - target.GetRadius() <= width * 0.5f;
}

// With its centre or with one of its flanks.
static bool ReachesIntoArc(const Actor& owner, const Actor& base, const Actor& target) {
    // Measured to either side of the base, so the whole arc spans 90 degrees.
    constexpr float halfArc = 45;
    const Vector3 toTarget = target.position() - owner.position();
    // A sideways step as long as the radius. On level ground a target 10 away with radius 2 has
    // its flanks about 11 degrees from its centre, so with the centre at 55 degrees the nearer
    // flank, at about 44, is still inside.
    const Vector3 flank = Vector3::Cross(Vector3::up, toTarget).Normalized() * target.GetRadius();
    for (const Vector3& point : {toTarget, toTarget + flank, toTarget - flank})
        if (Vector3::Angle(Direction(owner, base), point) <= halfArc) return true;
    return false;
}

bool SkillTargetFinder::IsTargetInRange(Actor& owner, const Skill& skilldata, const Unit& baseTarget,
                                        const Unit& target, bool bAddAdditionalRange) {
    if (!target) return false;
    const float range = owner.GetSkillRange(skilldata, true, bAddAdditionalRange);
    const bool isNear = owner.IsTargetInAttackRange(target, range);
    // Without a base there is no direction to lay a shape along, so distance alone decides.
    if (!baseTarget) return isNear;
    switch (skilldata->GetAreaEffectType()) {
        case GDE_AreaEffectType::Circle: return isNear;
        case GDE_AreaEffectType::Front:
            return isNear && Vector3::Dot(Direction(owner, *target), Direction(owner, *baseTarget)) >= 0;
        case GDE_AreaEffectType::Line:
            // The line does not ask isNear, as it checks its own length with the radii added. The
            // area range serves as its width.
            return ReachesIntoLine(owner, *baseTarget, *target, range, skilldata->GetAreaEffectRange());
        case GDE_AreaEffectType::Arc: return isNear && ReachesIntoArc(owner, *baseTarget, *target);
        // With a base given, the remaining area types accept a target at any distance.
        default: return true;
    }
}

bool SkillTargetFinder::IsTargetStandOnLine(Actor& owner, Actor& baseTarget, Actor& target) {
    // A cosine above 0.95 means less than about 18 degrees between the two directions. Distance
    // plays no part, and a target on the opposite side gives a negative value and fails.
    return Vector3::Dot(Direction(owner, baseTarget), Direction(owner, target)) > 0.95f;
}
