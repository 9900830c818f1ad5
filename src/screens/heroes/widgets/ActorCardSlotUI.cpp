/*
 * Draws a hero as a card on top of what ActorSlot shows, with name, title and marks for team,
 * exploration, leader, lock and the like. The Init() overloads fill it from hero data, an actor id
 * or a table row; null hero data or a null row leads to Clear(). Marks set without an argument are
 * read from curActorData() at that moment, and have to be set again when the hero's state changes.
 * Several methods write the same object, such as enterImage or expView, and there the last call
 * wins.
 */
#include "screens/heroes/widgets/ActorCardSlotUI.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "roster/heroes/ActorData.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/AlignUI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(ActorCardSlotUI, ActorSlot,
                   FIELDS(leaderImage, enterImage, exploreImage, selectImage, newImage, changeIconImage,
                          CheckImage, LockImage, MainTargetImage, expView, expText, actorNameText,
                          actorTitleText, numberText, AlightAlignUiIconText, combatPowerText))

void ActorCardSlotUI::Init(const Shared<ActorData>& _actor_data, bool IsOK, float _probPoint) {
    if (!_actor_data || !_actor_data->actorScript()) return Clear();
    // The base comes first, since the marks below read curActorData().
    ActorSlot::Init(_actor_data, IsOK, _probPoint);
    SetTeam();
    SetLeader();
    SetLock();
}

void ActorCardSlotUI::Init(int32_t _actor_id, int32_t _level, int32_t _leader_skill, bool _isEnemy,
                           int32_t ailevel) {
    // An unknown id is only logged here, and goes on to the base all the same.
    if (!GameDB::Instance()->FindActor(_actor_id))
        Log::DebugWarning("unknown actorID=" + std::to_string(_actor_id));
    ActorSlot::Init(_actor_id, _level, _leader_skill, _isEnemy, ailevel);
}

void ActorCardSlotUI::Init(const DataRef<GDS_Actor>& _actor_script, int32_t _level, int32_t _leader_skill,
                           bool _isEnemy, int32_t ailevel) {
    if (!_actor_script) return Clear();
    // Undoes the hiding of the body by an earlier Clear().
    SetCardUI(true);
    ActorSlot::Init(_actor_script, _level, _leader_skill, _isEnemy, ailevel);
    SetName(_actor_script->InName);
}

void ActorCardSlotUI::Clear() {
    ActorSlot::Clear();
    Helper_UI::SetActive(actorNameText, false);
    Helper_UI::SetActive(actorTitleText, false);
    SetTeamAllActive(false);
    SetCardUI(false);
}

void ActorCardSlotUI::SetCardUI(bool on) {
    // The parent is switched and not the mark itself, so enterImage is seen only while both the
    // body and the team mark are on.
    if (enterImage) Helper_UI::SetActive(enterImage->GetParent(), on);
}

void ActorCardSlotUI::SetName(const std::string& key) {
    if (actorNameText) Helper_UI::SetText(actorNameText, Localized(key));
    // A key of "hero_a" takes its title from "hero_a_title".
    if (actorTitleText) Helper_UI::SetText(actorTitleText, Localized(key + "_title"));
}

// ---- Marks that follow the hero ----

void ActorCardSlotUI::SetTeam() {
    const Shared<ActorData>& hero = curActorData();
    // Membership of the defence team is enough here, whereas SetMark() asks isBattleTeamMember()
    // alone.
    SetTeam(hero && (hero->isTeamMember() || hero->isDefenseMember()));
}

void ActorCardSlotUI::SetLeader() {
    Helper_UI::SetActive(leaderImage, curActorData() && curActorData()->IsTeamLeader());
}

void ActorCardSlotUI::SetLock() {
    Helper_UI::SetActive(LockImage, curActorData() && curActorData()->IsLockActor);
}

void ActorCardSlotUI::SetExplore() {
    const bool isAway = curActorData() && curActorData()->isExploreTeamMember;
    // Writes enterImage, not exploreImage, and so replaces what SetTeam() showed; for a hero who
    // is not away, both the mark and the grey are taken off.
    SetTeam(isAway);
    SetGray(isAway);
}

void ActorCardSlotUI::SetMark(const Shared<ActorData>& hero) {
    if (!hero) return;
    SetTeam(hero->isBattleTeamMember());
    // The battle team takes precedence: a hero in both shows enterImage alone.
    SetExploreTeam(hero->isExploreTeamMember && !hero->isBattleTeamMember());
}

void ActorCardSlotUI::OnUnregisteAllBattleTeam(Shared<ActorData> changed) {
    // Heroes are compared by identity, and other cards ignore the call. The flag is read anew, so
    // it must have changed before this runs.
    if (changed && changed == curActorData()) SetTeam(changed->isBattleTeamMember());
}

void ActorCardSlotUI::ShowViewCombatPower(bool on) {
    if (!on) return Helper_UI::SetActive(AlightAlignUiIconText, false);
    const Ref<Text> text = LocalizeString::TextOf(combatPowerText);
    if (!curActorData() || !text || !AlightAlignUiIconText) return;
    combatPowerText->SetCustomText(std::to_string(curActorData()->combatPower()));
    // The new number has to be in the text before its width is measured below, or the icon would
    // be aligned to the old one.
    combatPowerText->RefreshLocale();
    Helper_UI::SetActive(AlightAlignUiIconText, true);
    AlightAlignUiIconText->fInterval = 15;
    AlightAlignUiIconText->AlignIconText(text->GetPreferredWidth());
}

// ---- Marks that the list sets ----

void ActorCardSlotUI::SetTeam(bool on) { Helper_UI::SetActive(enterImage, on); }

void ActorCardSlotUI::SetExploreTeam(bool on) { Helper_UI::SetActive(exploreImage, on); }

void ActorCardSlotUI::SetTeamAllActive(bool on) {
    SetTeam(on);
    SetExploreTeam(on);
}

void ActorCardSlotUI::SetGray(bool on) {
    if (const Ref<GrayUI> gray = GetComponent<GrayUI>()) gray->SetGrayMaterial(on);
}

void ActorCardSlotUI::SetSelectImage(bool on) { Helper_UI::SetActive(selectImage, on); }

void ActorCardSlotUI::SetNewImage(bool on) { Helper_UI::SetActive(newImage, on); }

void ActorCardSlotUI::SetChangeIconImage(bool on) { Helper_UI::SetActive(changeIconImage, on); }

void ActorCardSlotUI::SetExpViewImage(const Shared<ActorData>&, bool on) {
    Helper_UI::SetActive(expView, on);
}

void ActorCardSlotUI::SetCombatPowerViewImage(int32_t value, bool on) {
    if (expView && on) Helper_UI::WriteGoods(expText, value);
    Helper_UI::SetActive(expView, on);
}

void ActorCardSlotUI::SetNumber(int32_t number) {
    if (!numberText) return;
    // The parent is hidden along with the number, so that nothing framing it is left standing at
    // 0.
    Helper_UI::SetActive(numberText->GetObject()->GetParent(), number != 0);
    Helper_UI::WriteGoods(numberText, number);
}

void ActorCardSlotUI::SetCheck(bool isOK) {
    // A negative result from Find() becomes layer 0 instead of being stored as a layer.
    if (!isOK) GetObject()->layer = std::max(Layers::Find("Tutorial"), 0);
    Helper_UI::SetActive(CheckImage, isOK);
}
