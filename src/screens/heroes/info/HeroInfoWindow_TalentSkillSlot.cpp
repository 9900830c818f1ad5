/*
 * Draws one talent by switching prepared parts on and off. Init lights the frame for the kind of
 * talent, keeps that frame's icon in _curIcon, places the level's plate and ends in UpdateStatus
 * with the locked state. Later calls of UpdateStatus change only the marks, the plate and the
 * highlight. They rely on the _isMasterSkill that Init stored, so Init has to come first.
 */
#include "screens/heroes/info/HeroInfoWindow_TalentSkillSlot.h"

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_TalentSkillSlot, Component,
                   FIELDS(_active, _passive, _upgrade, _ultimate, _master, _abilty, _activeicon, _passiveicon,
                          _upgradeicon, _ultimateicon, _mastericon, _ablityIcon, _bonusAbilTxt, _level,
                          _leveltxt, _levelRect, _normalLevelBg, _masterLevelBg, _selectedImg, _lockImg,
                          _upImg, _upBgImg, _upMasterBgImg, _upImage))

namespace {

constexpr Color32 _enoughColor{20, 255, 230, 255};
constexpr float _offset = 9;
constexpr float _abilityXOffset = -25;
constexpr float _abilityYOffset = 5;

}  // namespace

void HeroInfoWindow_TalentSkillSlot::Init(int32_t skillid, GDE_SkillType, bool isMasterSkill,
                                          bool isEnoughPoint, GDE_AbilityType bonusType) {
    // A slot can be filled again for another talent, so all frames go dark before one is lit;
    // otherwise the old one could stay beside the new one.
    for (const Ref<SceneObject>& part : {_active, _passive, _upgrade, _ultimate, _master, _abilty, _level})
        Helper_UI::SetActive(part, false);
    const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindProgramSkill(skillid);
    _isMasterSkill = isMasterSkill;
    if (!skill) {
        UseFrame(_abilty, _ablityIcon);
        Helper_UI::SetKey(_bonusAbilTxt, "ui_" + EnumText(bonusType));
    } else if (isMasterSkill) {
        UseFrame(_master, _mastericon);
    } else {
        // The frame follows the UISkillType of the skill itself; the type that the caller passes
        // is not read.
        UseFrameOf(skill->UISkillType);
    }

    Helper_UI::SetEnabled(_masterLevelBg, skill && isMasterSkill);
    Helper_UI::SetEnabled(_normalLevelBg, !skill || !isMasterSkill);
    if (_levelRect) {
        // The first position is kept once and every shift starts from it; adding to the current
        // position would push the plate further with each Init. From {10, 20} a skill gives {10,
        // 29} and an ability {-15, 25}.
        if (!oriPos) oriPos = _levelRect->GetAnchoredPosition();
        _levelRect->SetAnchoredPosition(
            *oriPos + (skill ? Vector2{0, _offset} : Vector2{_abilityXOffset, _abilityYOffset}));
    }

    if (const Ref<GrayUI> gray = GetComponent<GrayUI>()) {
        // front() needs an element, so an empty list gets one first. Only the first entry is
        // replaced; further ones stay.
        if (gray->grayShaderImageList.empty()) gray->grayShaderImageList.emplace_back();
        gray->grayShaderImageList.front() = _curIcon;
    }
    UpdateStatus(true, false, false, isEnoughPoint, false);
}

void HeroInfoWindow_TalentSkillSlot::UseFrameOf(GDE_SkillType uiType) {
    switch (uiType) {
        case GDE_SkillType::Active: return UseFrame(_active, _activeicon);
        case GDE_SkillType::Passive:
        case GDE_SkillType::Leader: return UseFrame(_passive, _passiveicon);
        case GDE_SkillType::Ultimate: return UseFrame(_ultimate, _ultimateicon);
        case GDE_SkillType::Upgrade: return UseFrame(_upgrade, _upgradeicon);
        default: return;
    }
}

void HeroInfoWindow_TalentSkillSlot::UseFrame(const Ref<SceneObject>& frame, const Ref<Image>& icon) {
    Helper_UI::SetActive(frame, true);
    _curIcon = icon;
}

void HeroInfoWindow_TalentSkillSlot::UpdateStatus(bool isLock, bool isUp, bool, bool isEnoughPoint,
                                                  bool isMasterUp) {
    Helper_UI::SetActive(_lockImg, isLock);
    Helper_UI::SetActive(_upImg, isUp);
    if (isUp && _upImage)
        _upImage->SetColor(isEnoughPoint ? Color(_enoughColor) : Color{0.5f, 0.5f, 0.5f, 1});
    // At most one of these two shows, as _isMasterSkill splits them. Both need enough points, but
    // a master skill also accepts isMasterUp without isUp.
    Helper_UI::SetActive(_upBgImg, !_isMasterSkill && isUp && isEnoughPoint);
    Helper_UI::SetActive(_upMasterBgImg, _isMasterSkill && (isUp || isMasterUp) && isEnoughPoint);

    // The level's plate also carries the two marks.
    const bool isMarked = isLock || isUp;
    // A normal talent with neither mark gets no plate, while a master skill keeps its plate in
    // every state.
    Helper_UI::SetActive(_level, isMarked || _isMasterSkill);
    Helper_UI::SetActive(_leveltxt, !isMarked);
    // This overrides an earlier SetSelect, so a caller that wants another highlight must set it
    // after UpdateStatus.
    SetSelect(isUp);
}

void HeroInfoWindow_TalentSkillSlot::SetSelect(bool on) { Helper_UI::SetActive(_selectedImg, on); }
