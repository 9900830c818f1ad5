#include "ui/localize/AlignUI.h"

#include <cmath>

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(AlignUI_IconText, Component,
                   FIELDS(iconRectTransform, textRectTransform, fInterval, textIconPosY, isLeft))
DESCRIBE_COMPONENT(AlignUI_List, Component, FIELDS(topVal, _rectTransform))

static void SetX(RectTransform& rect, float x) {
    rect.SetAnchoredPosition({x, rect.GetAnchoredPosition().y});
}

void AlignUI_IconText::AlignIconText(float _preferred_width) {
    if (!iconRectTransform || !textRectTransform) return;
    RectTransform& icon = *iconRectTransform;
    RectTransform& text = *textRectTransform;
    text.SetWidth(_preferred_width);
    if (isLeft) {
        SetX(icon, -text.GetWidth() * 0.5f - fInterval);
        SetX(text, icon.GetWidth() * 0.5f - fInterval);
    } else {
        SetX(icon, text.GetAnchoredPosition().x - icon.GetWidth() - fInterval);
    }
}

void AlignUI_IconText::AlignTextIcon(float _preferred_width, float _start_pos_y) {
    if (!iconRectTransform || !textRectTransform) return;
    textRectTransform->SetWidth(_preferred_width);
    const float x = textRectTransform->GetAnchoredPosition().x;
    textRectTransform->SetAnchoredPosition({x, _start_pos_y});
    iconRectTransform->SetAnchoredPosition({x + _preferred_width + fInterval, _start_pos_y - textIconPosY});
}

void AlignUI_IconText::SetSizeTextIcon(float _preferred_width, const Ref<RectTransform>& _shadow_text_rect) {
    if (!textRectTransform || !_shadow_text_rect) return;
    const Vector2 size{_preferred_width, textRectTransform->GetHeight()};
    textRectTransform->SetSize(size);
    _shadow_text_rect->SetSize(size);
}

// ---- AlignUI_List ----

void AlignUI_List::OnEnable() {
    if (!_rectTransform && GetObject()->HasRect()) _rectTransform = Ref<RectTransform>(&GetRect());
}

void AlignUI_List::OnDisable() {
    _alignList.clear();
    _textList.clear();
}

void AlignUI_List::AddAlignList(const Ref<RectTransform>& _rectTransform) {
    _alignList.push_back(_rectTransform);
    Helper_UI::SetActive(_rectTransform, true);
}

float AlignUI_List::HeightOf(size_t index) const {
    const Ref<Text>& text = _textList[index];
    return text ? text->GetPreferredHeight() : _alignList[index]->GetHeight();
}

float AlignUI_List::GetAllHeight() const {
    float height = 0;
    if (IsSameList())
        for (size_t i = 0; i < _alignList.size(); ++i) height += HeightOf(i);
    return height;
}

void AlignUI_List::Align(bool _text_size_fix, bool _parent_size_fix) {
    if (!_rectTransform) return;
    if (!_alignList.empty()) {
        _textList.clear();
        for (const Ref<RectTransform>& rect : _alignList) _textList.push_back(rect->GetComponent<Text>());
    }
    const float needed = GetAllHeight();
    if (_rectTransform->GetHeight() < needed + topVal || !_parent_size_fix)
        _rectTransform->SetHeight(needed + topVal);
    const float height = _rectTransform->GetHeight();
    if (needed > height || !IsSameList() || _alignList.empty()) return;
    Align(_text_size_fix ? (height - needed) * 0.5f : std::abs(_alignList.front()->GetAnchoredPosition().y));
}

void AlignUI_List::Align(float _start_pos_y) {
    if (!IsSameList()) return;
    float y = _start_pos_y;
    for (size_t i = 0; i < _alignList.size(); ++i) {
        RectTransform& rect = *_alignList[i];
        rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, -y});
        const float height = HeightOf(i);
        rect.SetHeight(height);
        y = std::abs(rect.GetAnchoredPosition().y) + height;
    }
}
