#include "battle/hud/ActorSkillSlotScroll.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorSkillSlot.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/storage/Battle.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "roster/heroes/ActorSkillData.h"

DESCRIBE_COMPONENT(ActorSkillSlotScroll, Component,
                   FIELDS(_showNextActiveSkillMode, content, skillSlotObjList, actorUltimateSkillSlot))
DESCRIBE_COMPONENT(ActorSkillAutoButton, Component, FIELDS(AutoImage, auto_, normal),
                   OPERATIONS(ToggleAutoButton))
DESCRIBE_COMPONENT(BattleSkillSlotGroup, Component, FIELDS())

static Ref<ActorSkillSlot> ButtonOn(const Ref<SceneObject>& object) {
    return object ? object->GetComponent<ActorSkillSlot>() : nullptr;
}

Ref<ActorSkillSlot> ActorSkillSlotScroll::ButtonAt(size_t slotNum) const {
    return slotNum < skillSlotObjList.size() ? ButtonOn(skillSlotObjList[slotNum]) : nullptr;
}

void ActorSkillSlotScroll::Init(const Ref<Actor>& owner, float) {
    Release();
    if (!content || !owner) return;
    _owner = owner;
    _following.Add(owner->eventHandle().eventFireSkill, Bind<&ActorSkillSlotScroll::OnFireSkill>(this));
    for (const Shared<SkillInfo>& skill : owner->actorSkill().ActiveSkillList())
        if (const Ref<ActorSkillSlot> button =
                ButtonAt(static_cast<size_t>(skill->_equipSkillData->_slotNum)))
            ActorSkillSlotList.emplace_back(button)->InitSlot(owner, skill);

    const SkillList& ultimates = owner->actorSkill().UltimateSkillList();
    if (ultimates.empty()) return;
    cskillslot = ButtonOn(actorUltimateSkillSlot);
    if (cskillslot) cskillslot->InitSlot(owner, ultimates.front());
}

void ActorSkillSlotScroll::Init(std::span<const DataRef<ProgramSkillScript>> scripts) {
    Release();  // or a tap would still reach the hero who had this slot before
    for (size_t i = 0; i < scripts.size(); ++i) {
        if (!scripts[i]) continue;
        const Ref<ActorSkillSlot> button = scripts[i]->SkillType == GDE_SkillType::Ultimate
                                               ? ButtonOn(actorUltimateSkillSlot)
                                           : i + 1 < scripts.size() ? ButtonAt(i)
                                                                    : nullptr;
        if (button) button->InitSlotImage(scripts[i]);
    }
}

void ActorSkillSlotScroll::Release() {
    _following.End();
    _owner = nullptr;
    _updateNextSkillShow = false;
    ActorSkillSlotList.clear();
    cskillslot = nullptr;
    for (const Ref<SceneObject>& object : skillSlotObjList)
        if (const Ref<ActorSkillSlot> button = ButtonOn(object)) button->Clear();
    if (const Ref<ActorSkillSlot> button = ButtonOn(actorUltimateSkillSlot)) button->Clear();
}

void ActorSkillSlotScroll::OnFireSkill(const Ref<Actor>& owner, const Shared<SkillInfo>& skill) {
    if (!_showNextActiveSkillMode || owner != _owner || skill->Script->SkillType != GDE_SkillType::Active)
        return;
    _updateNextSkillShow = true;
    _nextSkillShowTime =
        owner->battleStage() ? owner->battleStage()->GetPlayTime() + GameDB::SkillGlobalCooltime : 0;
    if (ActorSkillSlotList.empty()) return;
    ActorSkillSlot& first = *ActorSkillSlotList.front();
    if (first.GetCurSkillInfo() != skill) first.InitSlot(owner, skill);
    first.ShowSkillCool(false);
    first.OnFireSkill();
}

void ActorSkillSlotScroll::OnUpdate() {
    if (_updateNextSkillShow && _owner) ShowNextActiveSkill();
}

void ActorSkillSlotScroll::ShowNextActiveSkill() {
    if (_owner->battleStage() && _owner->battleStage()->GetPlayTime() < _nextSkillShowTime) return;
    _updateNextSkillShow = false;
    if (!ActorSkillSlotList.empty())
        ActorSkillSlotList.front()->InitSlot(
            _owner, ActorSkill::GetNextSkillBasedCool(_owner->actorSkill().ActiveSkillList()));
}

// ---- ActorSkillAutoButton ----

void ActorSkillAutoButton::Init(const Ref<Actor>& owner) {
    _owner = owner;
    if (owner) SetAuto(DataStorage::Battle::LoadActorAutoValue(owner->actorScript()->InName) == 1);
}

void ActorSkillAutoButton::ToggleAutoButton() {
    if (!_owner) return;
    SetAuto(!isAuto);
    DataStorage::Battle::SaveActorAutoValue(_owner->actorScript()->InName, isAuto ? 1 : 0);
}

void ActorSkillAutoButton::SetAuto(bool value) {
    _owner->actorSkill()._isAuto = isAuto = value;
    SetAutoImage(value);
}

void ActorSkillAutoButton::SetAutoImage(bool value) {
    if (AutoImage) AutoImage->SetColor(value ? auto_ : normal);
}
