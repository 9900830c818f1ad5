#include "roster/heroes/ActorDataComparer.h"

#include <compare>
#include <iterator>

#include "roster/heroes/ActorData.h"

namespace {

using Hero = ActorDataComparer::Hero;

int32_t Sign(std::strong_ordering order) { return order < 0 ? -1 : order > 0 ? 1 : 0; }

// Each of these decides unless the two are equal; 0 leaves it to the next.
int32_t ByLevel(const ActorData& a, const ActorData& b) { return Sign(b.actorLevel() <=> a.actorLevel()); }
int32_t ByClass(const ActorData& a, const ActorData& b) { return Sign(a.actorClass() <=> b.actorClass()); }
int32_t ByCombatPower(const ActorData& a, const ActorData& b) {
    return Sign(b.combatPower() <=> a.combatPower());
}
int32_t ByID(const ActorData& a, const ActorData& b) { return Sign(a.actorID() <=> b.actorID()); }
int32_t BySerial(const ActorData& a, const ActorData& b) {
    return Sign(b.actorSerialID() <=> a.actorSerialID());
}
int32_t ByExpedition(const ActorData& a, const ActorData& b) {
    return Sign(a.isExploreTeamMember <=> b.isExploreTeamMember);
}

template <auto... Keys> int32_t By(const Hero& a, const Hero& b) {
    if (!a || !b) return Sign((a != nullptr) <=> (b != nullptr));
    for (const auto key : {Keys...})
        if (const int32_t order = key(*a, *b); order != 0) return order;
    return 0;
}

int32_t AllEqual(const Hero&, const Hero&) { return 0; }

constexpr ActorDataComparer::Compare comparers[] = {
    AllEqual,                                                 // Normal
    AllEqual,                                                 // Level
    AllEqual,                                                 // Grade
    By<BySerial>,                                             // Time
    By<ByClass, ByCombatPower, ByID>,                         // Class
    By<ByCombatPower, ByClass, ByID>,                         // Combat
    By<ByLevel, ByClass, ByCombatPower, ByID>,                // Attack
    By<ByLevel, ByClass, ByCombatPower, ByID>,                // Attribute
    AllEqual,                                                 // Exp
    By<ByExpedition, ByLevel, ByClass, ByCombatPower, ByID>,  // ExploreLevel
    nullptr,                                                  // ExploreCombat
    nullptr,                                                  // ExploreGrade
};
static_assert(std::size(comparers) == ToInt(ActorDataAlignType::End));

}  // namespace

ActorDataComparer::Compare ActorDataComparer::GetComparer(ActorDataAlignType order) {
    const auto index = static_cast<uint32_t>(order);
    return comparers[index < std::size(comparers) ? index : 0];
}

int32_t ActorDataComparer::ExploreCombat(const Hero& left, const Hero& right) {
    return By<ByExpedition, ByCombatPower, ByLevel, ByClass, ByID>(left, right);
}

int32_t ActorDataComparer::ExploreGrade(const Hero& left, const Hero& right) {
    return GetComparer(ActorDataAlignType::ExploreLevel)(left, right);
}
