/*
 * Shows a skill in one of two forms. The pooled form comes through InitData: it looks up the skill
 * by its ID, writes name, description and icon, and sizes the window to the text. The detailed
 * form takes the skill row directly and switches on one row of localArray per fact, starting from
 * CloseAll. A new window starts at alpha 0, and Appear, started whenever it is enabled, measures
 * again and makes it visible.
 */
#include "ui/tooltips/TooltipUI_Skill.h"

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "roster/heroes/ActorSkillData.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/tooltips/TooltipLocalString.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(TooltipUI_Skill, TooltipUIBase,
                   FIELDS(skillName, skillDesc, skillImage, damageIcon, affectIcon1, affectIcon2, affectIcon3,
                          damageTypeSprite, localArray, addHeight, _canvasGroup))
DESCRIBE_COMPONENT(TooltipUI_SkillClose, TooltipUI_Skill, FIELDS())

void TooltipUI_Skill::SetData(const Ref<TooltipDataBase>& data) {
    // Rows of the detailed form may still be on from an earlier use of the window.
    CloseAll();
    const auto record = RefCast<TooltipData_Skill>(data);
    const DataRef<ProgramSkillScript> skill =
        record ? GameDB::Instance()->FindSkill(record->skillID) : nullptr;
    // A record of another type and an unknown skill ID end the same way: the window is invalid and
    // Show ignores it.
    isValidData = skill != nullptr;
    if (!skill) return;
    Helper_UI::SetKey(skillName, skill->InName);
    Helper_UI::Write(skillDesc, ActorSkillData::GetSkillDesc(skill));
    if (skillImage) skillImage->LoadImage(skill->IconPath);
    Align();
}

// Works from the template size and not the current one, so repeated calls do not add up. With a
// default height of 200, a text of 60 and addHeight at 10, the label becomes 70 high and the
// window 200 * 0.4 + 60 = 140.
void TooltipUI_Skill::Align() {
    if (!skillDesc) return;
    const float height = MeasureHeight(skillDesc);
    skillDesc->GetRect().SetHeight(height + addHeight);
    GetRect().SetSize({defaultSize().x, defaultSize().y * 0.4f + height});
}

Routine TooltipUI_Skill::Appear() {
    // The first measurement is made while the window is being filled; the wait lets the text
    // settle before the second, and a new window is still invisible meanwhile.
    co_await WaitRealSeconds(0.1f);
    Align();
    SetAlpha(false);
}

void TooltipUI_Skill::SetAlpha(bool _isAlpha) {
    // Looked up on first use and kept. Without a CanvasGroup the call does nothing.
    if (!_canvasGroup) _canvasGroup = GetComponent<CanvasGroup>();
    if (_canvasGroup) _canvasGroup->SetAlpha(_isAlpha ? 0 : 1);
}

// ---- The detailed form ----

void TooltipUI_Skill::SetData(const DataRef<ProgramSkillScript>& _script, bool) {
    CloseAll();
    if (!_script) return;
    SetTitle(_script->InName, *_script);
    // The power is a factor shown as a percentage: 1.5 becomes "150%", with at most two decimals.
    SetDesc(_script->InName + "_tooltip", {FormatFloat(_script->SkillPower * 100, "0.##") + "%"});
    SetAffectSkill(*_script);
}

void TooltipUI_Skill::SetTitle(const std::string& _skill_name, const ProgramSkillScript& _skill_script) {
    const auto type = static_cast<size_t>(_skill_script.DamageType);
    // The damage type is the index into the sprites. A type beyond the list leaves the sprite as
    // it was.
    if (damageIcon && type < damageTypeSprite.size()) damageIcon->SetSprite(damageTypeSprite[type]);
    Helper_UI::SetActive(damageIcon, _skill_script.DamageType != GDE_DamageType::None);
    Helper_UI::SetKey(skillName, _skill_name);
}

void TooltipUI_Skill::SetDesc(const std::string& _key, const std::vector<std::string>& _params) {
    AddCurLocalString(TooltipLocalType::Nomal, {Localized(_key, _params)});
}

void TooltipUI_Skill::SetAffectSkill(const ProgramSkillScript& script) {
    // An ID without an affect row adds nothing, and its text row stays closed. The duration is
    // passed as a parameter of the description.
    const auto show = [this](int32_t affectID, TooltipLocalType row, const Ref<UIAssetIcon>& icon) {
        const DataRef<GDS_SkillAffect> affect = GameDB::Instance()->FindSkillAffect(affectID);
        if (!affect) return;
        AddCurLocalString(row, {Localized(affect->InName),
                                Localized(affect->InName + "_desc", {FormatFloat(affect->Duration, "G")})});
        if (icon) icon->LoadImage(affect->IconPath);
    };
    show(script.AffectSkillID1, TooltipLocalType::Affect1, affectIcon1);
    show(script.AffectSkillID2, TooltipLocalType::Affect2, affectIcon2);
    show(script.AffectSkillID3, TooltipLocalType::Affect3, affectIcon3);
}

// Like the setters below, this one only opens its row. Passing false does not close a row that is
// already open; CloseAll does that.
void TooltipUI_Skill::SetGrade(bool isActive, int32_t) {
    if (isActive) AddCurLocalString(TooltipLocalType::Grade, {Localized("ui_skilltooltip_lock")});
}

void TooltipUI_Skill::SetCoolTime(const ProgramSkillScript& script) {
    // A skill that does not recharge by attacks gets no cooldown row.
    if (script.RechargeAttackCount <= 0) return;
    AddCurLocalString(TooltipLocalType::Cooltime, {Localized("ui_skilltooltip_rechargecount",
                                                             {std::to_string(script.RechargeAttackCount)})});
}

void TooltipUI_Skill::SetAwakeSkillUpgrade(bool on) {
    // The row is opened without texts of its own.
    if (on) AddCurLocalString(TooltipLocalType::AwakeSkillUpgrade, {});
}

void TooltipUI_Skill::SetLeaderSkill(bool on) {
    if (on)
        AddCurLocalString(TooltipLocalType::LeaderSkill,
                          {Localized("masgbox_leaderskill"), Localized("masgbox_leaderskill_desc_2")});
}

void TooltipUI_Skill::AddCurLocalString(TooltipLocalType type, const std::vector<std::string>& texts) {
    const Ref<TooltipLocalString> row = GetLocalString(type);
    if (!row) return;
    row->GetObject()->SetActive(true);
    row->Init(type, texts);
}

Ref<TooltipLocalString> TooltipUI_Skill::GetLocalString(TooltipLocalType type) const {
    const auto index = static_cast<size_t>(type);
    // The cast to an unsigned type makes one comparison enough, and a row the template lacks comes
    // back as null, which AddCurLocalString skips.
    return index < localArray.size() ? localArray[index] : nullptr;
}

void TooltipUI_Skill::CloseAll() {
    for (const Ref<TooltipLocalString>& row : localArray) Helper_UI::SetActive(row, false);
}
