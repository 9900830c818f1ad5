#pragma once

#include "data/tables/DesignEnums.h"
#include "roster/heroes/ActorListTypes.h"

class ActorData;

// The classes and elements that a list of heroes is asked to hide. Heroes have neither, so none is hidden.
struct ActorDataFilter {
    static constexpr auto ALL_CLASS_IGNORE = ActorIgnoreClassFilter{63};
    static constexpr auto ALL_ELEMENT_IGNORE = ActorIgnoreElementFilter{31};

    bool operator==(const ActorDataFilter&) const = default;

    void SetFilter(ActorIgnoreClassFilter filter) { _ignoreClassFilter = filter; }
    void SetFilter(ActorIgnoreElementFilter filter) { _ignoreElementFilter = filter; }
    void ShowAllActorClass() { _ignoreClassFilter = {}; }
    void ShowAllActorElement() { _ignoreElementFilter = {}; }

    ActorIgnoreClassFilter GetIgnoreClassFilter() const { return _ignoreClassFilter; }
    ActorIgnoreElementFilter GetIgnoreElementFilter() const { return _ignoreElementFilter; }
    bool IsShowAllActor() const { return IsShowAllActorClass() && IsShowAllActorElement(); }
    bool IsShowAllActorClass() const { return _ignoreClassFilter == ActorIgnoreClassFilter::None; }
    bool IsShowAllActorElement() const { return _ignoreElementFilter == ActorIgnoreElementFilter::None; }
    bool IsHideAllActorClass() const { return _ignoreClassFilter == ALL_CLASS_IGNORE; }
    bool IsHideAllActorElement() const { return _ignoreElementFilter == ALL_ELEMENT_IGNORE; }
    bool IsValidActor(const Shared<ActorData>& hero) const { return hero != nullptr; }

    static ActorIgnoreClassFilter GetClassTypeToFilter(GDE_ActorClass type) {
        return ActorIgnoreClassFilter{
            type > GDE_ActorClass::None && type < GDE_ActorClass::End ? 1 << ToInt(type) : 0};
    }
    static ActorIgnoreElementFilter GetElementTypeToFilter(GDE_ActorElement type) {
        return ActorIgnoreElementFilter{
            type > GDE_ActorElement::None && type < GDE_ActorElement::End ? 1 << ToInt(type) : 0};
    }

    ActorIgnoreClassFilter _ignoreClassFilter{};
    ActorIgnoreElementFilter _ignoreElementFilter{};
};
