/*
 * Drives fill images and value texts for two kinds of bar. In the first, one image goes straight
 * to a new value and the other eases after it in a routine, while the text counts up at the same
 * pace. They share the goal, the maximum and the handle of that routine. Init has to come first,
 * as it sets the maximum and the speed. The second kind has no motion and writes each value at
 * once.
 */
#include "ui/widgets/FillBarUI.h"

#include "core/util/ExtendMath.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(FillBarUI, Component,
                   FIELDS(transTime, backBarImage, frontBarImage, curValueText, curValueBestText))
DESCRIBE_COMPONENT(ProcessBarUI, Component, FIELDS(TargetImage, TargeText))

// ---- FillBarUI ----

void FillBarUI::Init(int32_t cur, int32_t max) {
    _motionTransSpeed = transTime > 0 ? 1 / transTime : 0;
    _maxValue = max;
    _goalValue = cur;
    SetBarValue(backBarImage, static_cast<float>(cur), static_cast<float>(max));
    SetBarValue(frontBarImage, static_cast<float>(cur), static_cast<float>(max));
    UpdateCurValueText(1);
}

void FillBarUI::SetCurValue(int32_t _new_value, bool _IsBest) {
    IsBest = _IsBest;
    // The flag is stored even if the value stays, so a motion under way changes to the other text
    // at its next step.
    if (_new_value == _goalValue) return;
    const bool falls = _new_value < _goalValue;
    _goalValue = _new_value;
    StopProcess();
    const auto value = static_cast<float>(_new_value);
    const auto max = static_cast<float>(_maxValue);
    // On a fall the back bar trails and shows what was lost; on a rise the front bar catches up.
    // From 80 to 50 of 100 the front jumps to 0.5 and the back eases down from 0.8.
    const Ref<Image> follower = falls ? backBarImage : frontBarImage;
    SetBarValue(falls ? frontBarImage : backBarImage, value, max);
    if (_maxValue > 0 && _motionTransSpeed > 0 && IsActiveAndEnabled())
        return StartRoutine(_curProcess, OnProcessMotion(follower));
    SetBarValue(follower, value, max);
    UpdateCurValueText(1);
}

void FillBarUI::SetBarValue(const Ref<Image>& image, float cur, float max) {
    // A maximum of 0 gives an empty bar instead of a division by zero.
    if (image) image->SetFill(max < 1 ? 0 : cur / max);
}

Routine FillBarUI::OnProcessMotion(Ref<Image> image) {
    if (image) {
        // Starting from the fill on display lets a motion that replaces another go on without a
        // jump.
        const float start = image->GetFill();
        const float goal = static_cast<float>(_goalValue) / static_cast<float>(_maxValue);
        for (float factor = 0; factor < 1;) {
            // With a transTime of 0.5 the speed is 2, so a frame of 0.1 s adds 0.2.
            factor = Math::Clamp01(factor + Time::DeltaTime() * _motionTransSpeed);
            image->SetFill(ExtendMath::EaseOutCirc(start, goal, factor));
            UpdateCurValueText(factor);
            co_await NextFrame();
        }
    }
    _curProcess = nullptr;
}

// Counts up from 0 while the bar moves.
void FillBarUI::UpdateCurValueText(float ratio) {
    Helper_UI::SetActive(curValueText, false);
    Helper_UI::SetActive(curValueBestText, false);
    // A goal of 200 shows 50 at a ratio of 0.25.
    const int32_t shown = Math::ToInt(static_cast<float>(_goalValue) * ratio);
    Helper_UI::SetText(IsBest ? curValueBestText : curValueText, Helper_Account::ConvertGoodsNumber(shown));
    if (curValueText) curValueText->SetRich(curValueText->GetText().find("color") != std::string::npos);
}

void FillBarUI::Clear() {
    StopProcess();
    SetBarValue(backBarImage, 0, 0);
    SetBarValue(frontBarImage, 0, 0);
}

void FillBarUI::StopProcess() {
    StopRoutine(_curProcess);
    _curProcess = nullptr;
}

// ---- ProcessBarUI ----

void ProcessBarUI::Init(int32_t min, int32_t max) {
    Clear();
    _Min = min;
    _Max = max;
}

void ProcessBarUI::SetCurValue(float value) {
    // The fill is the share of the maximum: 30 of 120 fills a quarter.
    if (TargetImage) TargetImage->SetFill(_Max == 0 ? 0 : value / static_cast<float>(_Max));
    SetTextValue(Math::ToInt(value));
}

void ProcessBarUI::SetTextValue(int32_t value) {
    if (TargeText) TargeText->SetText(FormatNumber(value, "N0"));
}

void ProcessBarUI::Clear() {
    if (TargeText) TargeText->SetText("");
    if (TargetImage) TargetImage->SetFill(0);
}
