/*
 * Fills and empties skill slots and follows the charge of a master skill. Init empties the slot
 * before it sets icon and tooltip, so border, cost, name and the master flag are given by the
 * caller afterwards. UpdateCollValue turns energy into the fill of the cooling image, and that
 * fill doubles as the memory of whether the skill was still charging. OnReserve and OnFireSkill
 * compare a skill with the stored one to switch the reserve effects.
 */
#include "screens/heroes/info/LobbySkillSlot.h"

#include "battle/actor/Actor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(LobbySkillSlot, Component,
                   FIELDS(skillBGImage, skillImage, borderSprite, borderText, borderSpriteList,
                          defaultBorderSprite, _skillCoolingImage, _skillCost, _skillName, _skillDesc,
                          _masterSkillReadyAnimator, _masterSkillTouchAnimator, _activeEffect, _collingImage,
                          _reserveEffect),
                   OPERATIONS(OnClickOnBattle))
DESCRIBE_COMPONENT(LobbyLederSkillSlot, LobbySkillSlot, FIELDS(leaderSkillArea, leaderSkillAreaSpriteList))
DESCRIBE_COMPONENT(LobbySkillSlotGroup, Component, FIELDS(skillSlotArray, leaderSkillSlot))

void LobbySkillSlot::Init(const Skill& skill, bool _activated, int32_t _needActorGrade,
                          bool _is_skill_tooltip, bool _isLeaderSKill) {
    // Clear also drops the master flag, so SetMasterSkill(true) has to come after Init and not
    // before it.
    Clear();
    _skillscript = skill;
    if (skill) {
        SetSkillImage(skill->IconPath, _activated, _isLeaderSKill);
        SetTooltip(skill, _activated, _needActorGrade, _is_skill_tooltip, _isLeaderSKill);
    }
    SetUseTooltip(skill != nullptr);
}

void LobbySkillSlot::Clear() {
    _skillscript = nullptr;
    _isMasterSkill = false;
    // A fill of 0 means "not charging" to UpdateCollValue, so a newly filled slot counts as ready.
    SetCool(0);
    Helper_UI::Unload_UIAssetIcon(skillImage);
    if (borderSprite) borderSprite->SetSprite(defaultBorderSprite);
    Helper_UI::SetActive(borderText, false);
}

// ---- Looks ----

void LobbySkillSlot::SetSkillImage(const std::string& path, bool activated, bool isLeaderSkill) {
    if (!skillImage) return;
    skillImage->iconType = isLeaderSkill ? UIAssetIcon::IconType::Condition : UIAssetIcon::IconType::Skill;
    skillImage->LoadImage(path, activated);
}

void LobbySkillSlot::SetSkillBGImage(const std::string& path, bool activated) {
    if (skillBGImage) skillBGImage->LoadImage(path, activated);
}

// The object may carry several tooltip data components. Those of the wanted type get the skill,
// while the others keep what they had.
void LobbySkillSlot::SetTooltip(const Skill& skill, bool _activated, int32_t _needActorGrade,
                                bool _is_skill_tooltip, bool _isLeaderSKill) {
    const TooltipType wanted = _is_skill_tooltip ? TooltipType::Skill : TooltipType::SkillClose;
    for (const Ref<TooltipData_Skill>& data : GetObject()->GetComponents<TooltipData_Skill>())
        if (data->GetTooltipType() == wanted)
            data->SetData(skill, _activated, _needActorGrade, _isLeaderSKill);
}

void LobbySkillSlot::SetUseTooltip(bool on) {
    if (const Ref<TooltipTargetUI> target = GetComponent<TooltipTargetUI>()) target->useTooltip = on;
}

// PassiveProc shares text and picture with Passive. The sprite list is indexed by the type's
// number, except that Leader takes entry 3. Without a skill the border stays as it is.
void LobbySkillSlot::SetBorder(const Skill& skill) {
    if (!skill) return;
    using enum GDE_SkillType;
    const GDE_SkillType shown = skill->SkillType == PassiveProc ? Passive : skill->SkillType;
    SetBorderText(EnumText(shown));
    SetBorderImage(shown == Leader ? 3 : ToInt(shown));
}

void LobbySkillSlot::SetBorderText(const std::string& text) { Helper_UI::SetText(borderText, text); }

void LobbySkillSlot::SetBorderImage(int32_t index) {
    if (borderSprite && borderSpriteList) borderSprite->SetSprite(borderSpriteList->GetSprite(index));
}

// Whole division drops the rest: 250 gives "2" and 99 gives "0".
void LobbySkillSlot::SetCost(int32_t hundredths) {
    Helper_UI::Write(_skillCost, std::to_string(hundredths / 100));
}

// The description's key is derived from the name's: "fire" goes with "fire_desc".
void LobbySkillSlot::SetName(const std::string& key) {
    Helper_UI::Write(_skillName, Localized(key));
    Helper_UI::Write(_skillDesc, Localized(key + "_desc"));
}

// ---- Readiness ----

void LobbySkillSlot::SetCool(float fill) {
    if (_skillCoolingImage) _skillCoolingImage->SetFill(fill);
}

// Shows the missing share of the cost: 30 energy of 40 gives a fill of 0.25, and 50 of 40 is held
// at 0. The effects switch when the skill passes between charging and ready, not on each call.
void LobbySkillSlot::UpdateCollValue(float energy) {
    if (!_isMasterSkill || !_skillscript || !_skillCoolingImage) return;
    const auto cost = static_cast<float>(_skillscript->EnergyCost);
    // A cost of 0 counts as paid, which also avoids the division.
    const float missing = cost > 0 ? std::max(1 - energy / cost, 0.0f) : 0;
    // Read before SetCool overwrites it below, or the change could not be noticed.
    const bool wasCharging = _skillCoolingImage->GetFill() > 0;
    if (missing == 0 && wasCharging) OnCoolZero();
    if (missing > 0 && !wasCharging && _activeEffect && _collingImage) {
        _activeEffect->SetActive(false);
        _collingImage->SetActive(true);
    }
    SetCool(missing);
}

void LobbySkillSlot::OnCoolZero() {
    if (!_collingImage || !_masterSkillReadyAnimator || !_activeEffect) return;
    _collingImage->SetActive(false);
    _masterSkillReadyAnimator->SetTrigger("Active");
    _activeEffect->SetActive(true);
}

// This switches the effects on but not off; OnFireSkill or CancelSkill puts them out.
void LobbySkillSlot::OnReserve(const Ref<Actor>& actor) {
    const Shared<SkillInfo> next = actor ? actor->actorSkill().AbleAutoSkill() : nullptr;
    if (next && next->Script == _skillscript) ShowReserved(true);
}

void LobbySkillSlot::OnFireSkill(const Skill& skill) {
    if (skill == _skillscript) ShowReserved(false);
}

void LobbySkillSlot::ShowReserved(bool on) {
    for (const Ref<SceneObject>& effect : _reserveEffect) Helper_UI::SetActive(effect, on);
}

// ---- The leader's slot and the group ----

void LobbyLederSkillSlot::Init(const Skill& skill, bool _activated, int32_t _needActorGrade,
                               bool _is_skill_tooltip, bool _isLeaderSKill) {
    LobbySkillSlot::Init(skill, _activated, _needActorGrade, _is_skill_tooltip, _isLeaderSKill);
    if (skill && leaderSkillArea && leaderSkillAreaSpriteList)
        leaderSkillArea->SetSprite(
            leaderSkillAreaSpriteList->GetSprite(Helper_Skill::FindLeaderSKillArea(skill)));
}

// Grade 3 opens the indexes 0 to 2. Index 3 is drawn closed, and its tooltip is told that grade 4
// is needed.
void LobbySkillSlotGroup::SetSkillSlot(int32_t _index, const LobbySkillSlot::Skill& skill,
                                       int32_t _actor_grade) {
    // The cast turns a negative index into a huge one, so this one test covers both ends.
    if (static_cast<size_t>(_index) >= skillSlotArray.size()) return;
    const Ref<LobbySkillSlot> slot = skillSlotArray[static_cast<size_t>(_index)];
    Helper_UI::SetActive(slot, skill != nullptr);
    if (slot && skill) slot->Init(skill, _index < _actor_grade, _index + 1, false, false);
}
