/*
 * Dresses the result banner from the end of the battle and a grade, shakes the grade's stars, and
 * holds two small widgets for sprites and hero lines. BattleResultUI::Init picks the text, sprites
 * and colours of one outcome and hands them to the setters; those for images leave them alone when
 * the data does not fit.
 */
#include "battle/hud/results/BattleResultUI.h"

#include <cmath>
#include <numbers>

#include "engine/Random.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(BattleResultUI, Component,
                   FIELDS(resultText, gradeImage, imageTargetArray, imageBgArray, winSpriteArray,
                          loseSpriteArray, gradeSprtieArray, winColorArray, loseColorArray))
DESCRIBE_COMPONENT(ClearStarEffect, Component, FIELDS(ShakeTransform, shakePower))
DESCRIBE_COMPONENT(WinAndLoseUI, Component, FIELDS(winSprite, loseSprite))
DESCRIBE_COMPONENT(CombatResultActorInfo, Component, FIELDS(levelText, nameText))

void BattleResultUI::Init(BattleFinishType type, int32_t grade) {
    // Every finish type other than Win gets the look of a defeat.
    const bool isWin = type == BattleFinishType::Win;
    Helper_UI::SetKey(resultText, isWin ? "ui_battle_victory" : "ui_battle_defeat");
    SetImage(isWin ? winSpriteArray : loseSpriteArray);
    SetBgImage(isWin ? winColorArray : loseColorArray);
    SetGradeImage(grade);
}

void BattleResultUI::SetImage(const std::vector<Ref<Sprite>>& _sprite) {
    if (_sprite.size() != imageTargetArray.size()) return;
    for (size_t i = 0; i < _sprite.size(); ++i) imageTargetArray[i]->SetSprite(_sprite[i]);
}

void BattleResultUI::SetBgImage(const std::vector<Color>& _color) {
    if (_color.size() != imageBgArray.size()) return;
    for (size_t i = 0; i < _color.size(); ++i) imageBgArray[i]->SetColor(_color[i]);
}

void BattleResultUI::SetGradeImage(int32_t grade) {
    // A negative grade becomes a huge index: -1 turns into the largest size_t, so one comparison
    // rejects both ends of the range.
    const auto index = static_cast<size_t>(grade);
    if (gradeImage && index < gradeSprtieArray.size()) gradeImage->SetSprite(gradeSprtieArray[index]);
}

void ClearStarEffect::OnLateUpdate() {
    if (!ShakeTransform) return;
    const float angle = Random::Value() * 2 * std::numbers::pi_v<float>;
    // With a draw of 0.25 and a power of 3 the jolt is 1.5 long: a quarter of the jolts fall
    // within half the radius, which is a quarter of the area.
    const float length = std::sqrt(Random::Value()) * shakePower;  // evenly over the circle's area
    const Vector2 jolt = Vector2(std::cos(angle), std::sin(angle)) * length;
    ShakeTransform->SetAnchoredPosition(ShakeTransform->GetAnchoredPosition() + jolt);
}

void CombatResultActorInfo::SetActorLevel(int32_t actorLevel) {
    Helper_UI::Write(levelText, std::to_string(actorLevel));
}

void CombatResultActorInfo::SetActorName(const std::string& actorName) {
    Helper_UI::Write(nameText, actorName);
}
