/*
 * Shows one hero in three parts: the figure on the stage, the skill slots and the name. Both forms
 * of Init take the same three steps, one from a hero of the roster and the other from the record
 * of a battle. After OnEnable the events of ActorDataMgr drive the view, so a change of selection
 * needs no direct call.
 */
#include "screens/heroes/info/HeroInfoWindow_View.h"

#include "battle/flow/BattleActorData.h"
#include "data/GameDB.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyExtendArea_Hero.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/info/HeroNameTypeUI.h"
#include "screens/heroes/info/LobbySkillSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_View, Component,
                   FIELDS(defaultNameType, teamNameType, skillSlotGroup, _extendArea))

void HeroInfoWindow_View::OnCreate() {
    // A stage that is already set wins; the lobby is asked only when there is none.
    if (_extendArea) return;
    _extendArea = RefCast<LobbyExtendArea_ActorInfo>(
        LobbyMgr::Instance()->GetExtendArea(LobbyExtendAreaType::ActorInfo));
}

void HeroInfoWindow_View::OnEnable() {
    // A new selection or profile hero redraws the whole view, while growth and promotion, further
    // down, renew only the skill slots.
    Listen(ActorDataMgr::eventSelectedActorData, Bind<&HeroInfoWindow_View::OnSelected>(this));
    Listen(ActorDataMgr::eventChangedProfileActor, Bind<&HeroInfoWindow_View::OnSelected>(this));
    Listen(ActorDataMgr::eventChangedGrowupMode, Bind<&HeroInfoWindow_View::OnChangedMode>(this));
    Listen(ActorDataMgr::eventChangedPromotionMode, Bind<&HeroInfoWindow_View::OnChangedMode>(this));
    Listen(ActorDataMgr::eventGrowupActorData, Bind<&HeroInfoWindow_View::OnGrown>(this));
    Listen(ActorDataMgr::eventPromoteActorData, Bind<&HeroInfoWindow_View::OnGrown>(this));
}

void HeroInfoWindow_View::OnChangedMode(bool isOn) {
    // Only leaving a mode matters: the view is then drawn again for the hero who is selected at
    // that moment.
    if (!isOn) Init(ActorDataMgr::Instance()->SelectedActorData());
}

void HeroInfoWindow_View::Init(const Shared<ActorData>& hero) {
    if (!hero) return;
    SetActor(hero->actorScript(), hero->actorLevel());
    SetSkillGroup(hero);
    // The answer of CheckActorState decides which of the two name parts shows.
    SetNameText(ActorDataMgr::Instance()->CheckActorState(hero), hero);
}

void HeroInfoWindow_View::Init(const BattleActorData& record) {
    const DataRef<GDS_Actor> definition = GameDB::Instance()->FindActor(record.actorID);
    // An id without a row changes nothing, so the hero shown before stays.
    if (!definition) return;
    SetActor(definition, record.actorLevel);
    SetSkillGroup(definition, record.leaderSkill);
    // A record is not asked for a team state; it always gets the default name part.
    SetNameText(true, definition);
}

void HeroInfoWindow_View::SetActor(const DataRef<GDS_Actor>& definition, int32_t level) {
    if (_extendArea) _extendArea->LoadActor(definition, level);
}

void HeroInfoWindow_View::SetSkillGroup(const Shared<ActorData>& hero) {
    if (skillSlotGroup) skillSlotGroup->Init(hero);
}

void HeroInfoWindow_View::SetSkillGroup(const DataRef<GDS_Actor>& definition, int32_t leaderSkill) {
    if (skillSlotGroup) skillSlotGroup->Init(definition, leaderSkill);
}

void HeroInfoWindow_View::SetNameText(bool isDefault, const Shared<ActorData>& hero) {
    if (const Ref<HeroNameTypeUI> name = SetActiveName(isDefault)) name->Init(hero);
}

void HeroInfoWindow_View::SetNameText(bool isDefault, const DataRef<GDS_Actor>& definition) {
    if (const Ref<HeroNameTypeUI> name = SetActiveName(isDefault)) name->Init(definition);
}

// Switches both parts on every call, so that the one used for the last hero does not stay beside
// the new one. The answer can be null when that part is not set, which is why both forms of
// SetNameText check it.
Ref<HeroNameTypeUI> HeroInfoWindow_View::SetActiveName(bool isDefault) {
    Helper_UI::SetActive(defaultNameType, isDefault);
    Helper_UI::SetActive(teamNameType, !isDefault);
    return isDefault ? defaultNameType : teamNameType;
}

// Without a stage there is nothing to wait for, so the answer is false.
bool HeroInfoWindow_View::IsASyncLoading() const { return _extendArea && _extendArea->IsASyncLoading(); }
