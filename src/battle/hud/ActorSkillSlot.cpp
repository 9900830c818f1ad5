#include "battle/hud/ActorSkillSlot.h"

#include "assets/IconCacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/Gauges.h"
#include "battle/hud/SkillReadyEffect.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/ActorSkillState.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/UIButtonEffect.h"

DESCRIBE_COMPONENT(ActorSkillSlot, Component,
                   FIELDS(skillImage, skillCoolingImage, skillGlobalCoolingImage, skillCoolTimeText,
                          skillReserveObject, ableSkillColor, disableSkillColor, skillReady),
                   OPERATIONS(OnActiveSkill))

// ---- Taking a skill ----

void ActorSkillSlot::InitSlot(const Ref<Actor>& actor, const Skill& info) {
    Clear();
    if (!actor) return;
    ActorEventHandle& events = actor->eventHandle();
    _following.Add(events.eventDie, Bind<&ActorSkillSlot::OnActorDie>(this));
    _following.Add(events.eventChangedSkillCoolTime, Bind<&ActorSkillSlot::UpdateCoolTime>(this));
    _following.Add(events.eventReserveSkill, Bind<&ActorSkillSlot::OnReserveSkill>(this));
    _following.Add(events.eventReserveSkillFire, Bind<&ActorSkillSlot::OnReserveFireSkill>(this));
    _following.Add(events.eventChangedEnergy, Bind<&ActorSkillSlot::OnChangedEnergy>(this));
    _following.Add(events.eventChangedGlobalCoolTime, Bind<&ActorSkillSlot::UpdateGlobalCoolTime>(this));
    if (const Ref<BattleStage> stage = actor->battleStage())
        _following.Add(stage->eventOnChangeSector, Bind<&ActorSkillSlot::OnChangeSector>(this));
    isActiveLoad = isUltimateLoad = false;
    Refresh(actor, info);
    OnActorDie(actor);
}

void ActorSkillSlot::Refresh(const Ref<Actor>& actor, const Skill& info) {
    _owner = actor;
    _info = info;
    InitSlotImage();
}

// He may come from another slot, with his energy full or this skill reserved.
void ActorSkillSlot::InitSlotImage() {
    if (!_owner || !_info) return UnloadSlotImage();
    InitSlotImage(_info->Script);
    Tint(true);
    if (IsUltimate() || _info->isCool)
        UpdateCoolTime(_info->Script, _info->GetRemainedCoolTime(), _info->GetSkillCoolTime());
    Helper_UI::SetActive(skillReserveObject, _owner->actorSkill().GetReserveSkill() == _info);
}

void ActorSkillSlot::InitSlotImage(const DataRef<ProgramSkillScript>& script) { ShowIcon(script->IconPath); }

void ActorSkillSlot::ShowIcon(const std::string& name) {
    Helper_UI::SetSprite(skillImage, IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Skill, name));
    Helper_UI::SetText(skillCoolTimeText, "");
    Helper_UI::SetActive(skillCoolingImage, false);
    Helper_UI::SetActive(skillReserveObject, false);
    isActiveLoad = false;
}

void ActorSkillSlot::Clear() {
    _following.End();
    _owner = nullptr;  // first, or each skill would look ready
    _info = nullptr;
    UnloadSlotImage();
    InitUIToDisabled();
    _showSkillCool = true;
}

void ActorSkillSlot::InitUIToDisabled() {
    Tint(true);
    SetCool(skillCoolingImage, 0);
    SetCool(skillGlobalCoolingImage, 0);
}

void ActorSkillSlot::OnActorDie(const Ref<Actor>& owner) {
    if (owner != _owner || !owner->isDie()) return;
    _following.End();
    InitUIToDisabled();
    Helper_UI::SetActive(skillReserveObject, false);
}

// ---- Whether it is ready ----

bool ActorSkillSlot::IsUltimate() const {
    return _info && _info->Script->SkillType == GDE_SkillType::Ultimate;
}

void ActorSkillSlot::Tint(bool isUsable) {
    if (skillImage) skillImage->SetColor(isUsable ? ableSkillColor : disableSkillColor);
}

void ActorSkillSlot::ShowReady(bool isReady, bool& wasShown) {
    if (!isReady)
        wasShown = false;
    else if (_owner && !_owner->isDie() && skillReady && !std::exchange(wasShown, true))
        skillReady->ActivateEffect();
}

void ActorSkillSlot::ShowSkillCool(bool show) {
    _showSkillCool = show;
    if (!show) Helper_UI::SetActive(skillCoolingImage, false);
}

void ActorSkillSlot::UpdateCoolTime(const DataRef<ProgramSkillScript>& skillScript, float curCool,
                                    float maxCool) {
    if (!_info || skillScript != _info->Script) return;
    if (IsUltimate()) return ShowUltimate();
    if (!skillCoolingImage) return;
    const float ratio = Gauges::Ratio(curCool, maxCool);
    if (ratio > 0) {
        if (_showSkillCool) Helper_UI::SetActive(skillCoolingImage, true);
        Helper_UI::SetText(skillCoolTimeText, Gauges::CountdownText(curCool));
    }
    SetCool(skillCoolingImage, ratio);
}

void ActorSkillSlot::UpdateGlobalCoolTime(const Skill& info, float curCool) {
    if (info->isCool && _showSkillCool) return;
    if (info == _info) Helper_UI::SetActive(skillGlobalCoolingImage, true);
    SetCool(skillGlobalCoolingImage,
            std::floor(Gauges::Ratio(curCool, GameDB::SkillGlobalCooltime) * 100) * 0.01f);
}

// No event tells that the global cool-down is over.
void ActorSkillSlot::OnUpdate() {
    if (_owner && !_owner->actorSkill().isGlobalCool) Helper_UI::SetActive(skillGlobalCoolingImage, false);
}

void ActorSkillSlot::SetCool(const Ref<Image>& coolImage, float value) {
    if (!coolImage) return;
    const bool isOver = value <= 0.01f;
    coolImage->SetFill(isOver ? 0 : value);
    if (isOver) Helper_UI::SetActive(coolImage, false);
    if (coolImage != skillCoolingImage) return;
    Tint(isOver);
    if (_info && _info->Script->SkillType == GDE_SkillType::Active) ShowReady(isOver, isActiveLoad);
}

// The energy is often full again before the skill has cooled down.
void ActorSkillSlot::ShowUltimate() {
    const ActorSkill& skills = _owner->actorSkill();
    const bool isReady = skills.GetCurSkillEnergy() == skills.GetMaxSkillEnergy() && !_info->isCool;
    Tint(isReady);
    ShowReady(isReady, isUltimateLoad);
}

void ActorSkillSlot::OnChangedEnergy(const Ref<Actor>& owner, float, float) {
    if (owner == _owner && IsUltimate()) ShowUltimate();
}

// ---- Reserving it ----

void ActorSkillSlot::OnActiveSkill() {
    if (ActorSkillState::CheckReserveSkillStateToSelect(_owner, _info))
        _owner->eventHandle().OnReserveSkill(_info);
}

void ActorSkillSlot::OnReserveSkill(const Skill& reserveSkill) {
    Helper_UI::SetActive(skillReserveObject, reserveSkill == _info);
    if (reserveSkill == _info) _owner->actorSkill().SetReserveSkill(reserveSkill);
}

void ActorSkillSlot::OnReserveFireSkill(const Skill& reserveSkill) {
    if (reserveSkill == _info) DropReservation();
}

void ActorSkillSlot::DropReservation() {
    Helper_UI::SetActive(skillReserveObject, false);
    if (_owner) _owner->actorSkill().SetReserveSkill(nullptr);
}

void ActorSkillSlot::ForceReadySkill() {
    if (!_info || !_owner) return;
    if (_info->isCool) _info->SetCool(0);
    _owner->actorSkill().SetReserveSkill(nullptr);
}

void ActorSkillSlot::ActiveEffect() {
    if (const Ref<UIButtonEffect> effect = GetComponent<UIButtonEffect>()) effect->ActivateEffect();
}
