/*
 * Writes a hero's title and name. Both forms of Init end in SetName, but only the one with a hero
 * of the roster goes on to the group marks.
 */
#include "screens/heroes/info/HeroNameTypeUI.h"

#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorData.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(TeamGroupUI, Component, FIELDS(Grouplist))
DESCRIBE_COMPONENT(HeroNameTypeUI, Component, FIELDS(heroName, gradeUI, teamGroupUI))

void TeamGroupUI::Clear() {
    for (const Ref<SceneObject>& mark : Grouplist) Helper_UI::SetActive(mark, false);
}

void TeamGroupUI::SetGroup(int32_t _index) {
    // A negative index becomes a huge one here and is ignored like any other beyond the list.
    // Marks already lit stay lit until Clear.
    const auto group = static_cast<size_t>(_index);
    if (group < Grouplist.size()) Helper_UI::SetActive(Grouplist[group], true);
}

void HeroNameTypeUI::Init(const Shared<ActorData>& hero) {
    if (!hero) return;
    SetName(hero->actorScript());
    SetTeamGroup(hero);
}

void HeroNameTypeUI::SetName(const DataRef<GDS_Actor>& definition) {
    if (!definition) return;
    // The title has its own text key: for an InName of "abc" it reads "abc_title" first, then
    // "abc".
    Helper_UI::Write(heroName,
                     Localized(definition->InName + "_title") + " " + Localized(definition->InName));
}

void HeroNameTypeUI::SetTeamGroup(const Shared<ActorData>& hero) {
    if (teamGroupUI) teamGroupUI->InitTeamGroup(hero);
}
