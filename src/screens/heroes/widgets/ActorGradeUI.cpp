/*
 * Shows a grade as one row of stars out of gradeList and loads the icons of that row. _curGrade,
 * with 0 for none, tells which row is meant, and setting the same grade again does nothing until
 * Clear() or Reset() has put it back to 0.
 */
#include "screens/heroes/widgets/ActorGradeUI.h"

#include "ui/Helper_UI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(ActorStar, Component, FIELDS(starIconArray))
DESCRIBE_COMPONENT(ActorGradeUI, Component, FIELDS(gradeList, background, StarType))

void ActorStar::Init(StarType _star_type, int32_t _awake_level) {
    SetActive(true);
    _starType = _star_type;
    // A negative level gives the ui_icon_star_0 icon whatever the type; level 2 for Arena gives
    // "Icon_Star_Arena_2".
    const std::string path = _awake_level < 0 ? EnumText(EStarIcon::ui_icon_star_0)
                                              : GetIconPath(_star_type) + std::to_string(_awake_level);
    for (const Ref<UIAssetIcon>& icon : starIconArray) Helper_UI::Load_UIAssetIcon(icon, path);
}

std::string ActorStar::GetIconPath(StarType type) {
    switch (type) {
        case StarType::Actor:
        case StarType::Window: return "ui_icon_star_";
        case StarType::Arena: return "Icon_Star_Arena_";
        default: return {};
    }
}

void ActorGradeUI::SetGrade(int32_t grade) {
    if (grade == _curGrade) return;
    Clear();
    // Set after Clear(), which puts it to 0, and before CurStars(), which reads it.
    _curGrade = grade;
    if (const Ref<ActorStar> stars = CurStars()) stars->Init(StarType, 0);
    ShowBackground(true);
}

void ActorGradeUI::Clear() {
    for (const Ref<ActorStar>& stars : gradeList) Helper_UI::SetActive(stars, false);
    _curGrade = 0;
}

void ActorGradeUI::Reset() {
    // Hides the current row alone, and must do so before the grade that finds it is lost.
    Helper_UI::SetActive(CurStars(), false);
    _curGrade = 0;
}

void ActorGradeUI::ShowBackground(bool on) { Helper_UI::SetActive(background, on); }

Ref<ActorStar> ActorGradeUI::CurStars() const {
    // Grades count from 1, so grade 3 is gradeList[2].
    return IsValidGradeIndex(_curGrade - 1) ? gradeList[static_cast<size_t>(_curGrade - 1)] : nullptr;
}
