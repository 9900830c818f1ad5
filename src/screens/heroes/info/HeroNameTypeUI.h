/*
 * Declares the name part of a hero and the list of group marks that it can hold; the name can come
 * from a hero of the roster or from a bare table row.
 */
#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

class ActorData;
class ActorGradeUI;
class LocalizeString;
struct GDS_Actor;

// Marks for the groups that a hero belongs to.
class TeamGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    void InitTeamGroup(const Shared<ActorData>& /*_actor*/) { Clear(); }
    void Clear();
    void SetGroup(int32_t _index);

    // The place in this list is the index that SetGroup takes.
    std::vector<Ref<SceneObject>> Grouplist;
};

// A hero's title and name.
class HeroNameTypeUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<ActorData>& hero);
    // Touches the name only and leaves the group marks alone.
    void Init(const DataRef<GDS_Actor>& definition) { SetName(definition); }
    void SetName(const DataRef<GDS_Actor>& definition);
    void SetTeamGroup(const Shared<ActorData>& hero);

    Ref<LocalizeString> heroName;
    Ref<ActorGradeUI> gradeUI;
    // May be unset; SetTeamGroup then does nothing.
    Ref<TeamGroupUI> teamGroupUI;
};
