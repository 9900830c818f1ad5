#include "ui/localize/AutoScrollText.h"

#include "engine/platform/Device.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE_COMPONENT(AutoScrollText, Component,
                   FIELDS(iconTransform, notice1Text, notice2Text, speed, interval, _notice1RectTransform,
                          _notice2RectTransform))

float AutoScrollText::GetScreenRatio(float _value) {
    const auto width = static_cast<float>(Device::Get().screenWidth);
    const auto height = static_cast<float>(Device::Get().screenHeight);
    return _value * (width / height) / 1.7777778f;
}

static void SetX(const Ref<RectTransform>& strip, float x) {
    if (strip) strip->SetAnchoredPosition({x, strip->GetAnchoredPosition().y});
}

static Ref<RectTransform> ParentOf(const Ref<Text>& text) {
    return Ref<RectTransform>(text->GetRect().GetParentRect());
}

void AutoScrollText::InitSize() {
    if (!_notice1RectTransform) _notice1RectTransform = ParentOf(notice1Text);
    if (!_notice2RectTransform) _notice2RectTransform = ParentOf(notice2Text);
    const float icon = iconTransform ? iconTransform->GetWidth() : 0;
    const float wanted = notice1Text->GetPreferredWidth();
    // Only once: below, the text's rectangle becomes as wide as the text.
    if (_maskWidth == 0) _maskWidth = icon + notice1Text->GetRect().GetWidth();
    notice2Text->SetText(notice1Text->GetText());
    const float width = icon + wanted + GetScreenRatio(interval);

    _notice1RectTransform->SetWidth(width);
    SetX(_notice1RectTransform, 0);
    notice1Text->GetRect().SetWidth(wanted);
    _notice2RectTransform->SetWidth(width);
    SetX(_notice2RectTransform, _maskWidth);
    notice2Text->GetRect().SetWidth(notice2Text->GetPreferredWidth());
}

void AutoScrollText::OnUpdate() {
    if (notice1Text->GetText() == _notice) return;
    StopAllRoutines();
    StartRoutine(OnProcess_Scroll());
}

// A copy comes in on the right when the end of the other one has reached that side.
Routine AutoScrollText::OnProcess_Scroll() {
    _notice = notice1Text->GetText();
    SetX(_notice1RectTransform, 0);
    SetX(_notice2RectTransform, _maskWidth);
    co_await WaitSeconds(1);
    InitSize();
    const float width = _notice1RectTransform->GetWidth();
    if (width - GetScreenRatio(interval) <= _maskWidth) co_return;
    const float firstWidth = width - _maskWidth;
    co_await Scroll(_notice1RectTransform, -firstWidth);
    while (true) {
        StartRoutine(Scroll(_notice2RectTransform, 0));
        co_await Scroll(_notice1RectTransform, -width);
        SetX(_notice1RectTransform, _maskWidth);
        co_await Scroll(_notice2RectTransform, -firstWidth);
        StartRoutine(Scroll(_notice1RectTransform, 0));
        co_await Scroll(_notice2RectTransform, -width);
        SetX(_notice2RectTransform, _maskWidth);
        co_await Scroll(_notice1RectTransform, -firstWidth);
    }
}

Routine AutoScrollText::Scroll(Ref<RectTransform> strip, float limit) {
    if (!strip) co_return;
    while (strip->GetAnchoredPosition().x >= limit) {
        SetX(strip, strip->GetAnchoredPosition().x - GetScreenRatio(speed));
        co_await NextFrame();
    }
    co_await NextFrame();
}
