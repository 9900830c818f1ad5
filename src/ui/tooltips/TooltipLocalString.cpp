/*
 * Writes a row's texts and makes the row as high as they need. Init has to come before Align,
 * which measures the written texts and picks the extra height by the type that Init stored.
 */
#include "ui/tooltips/TooltipLocalString.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeMgr.h"

DESCRIBE_COMPONENT(TooltipLocalString, Component,
                   FIELDS(tooltipTextArray, sizeHight, correctionHight, correctionArray, rectTransform))

void TooltipLocalString::Init(TooltipLocalType _type, const std::vector<std::string>& _text) {
    _tooltipType = _type;
    // Surplus texts are dropped, and surplus fields keep what they had.
    for (size_t i = 0; i < std::min(tooltipTextArray.size(), _text.size()); ++i)
        Helper_UI::Write(tooltipTextArray[i], _text[i]);
}

void TooltipLocalString::Align(Vector2 _start_pos) {
    float height = 0;
    // The first field is a title only if others follow; a single one is resized like a body text.
    for (size_t i = 0; i < tooltipTextArray.size(); ++i)
        height += SetTextSize(tooltipTextArray[i], i == 0 && tooltipTextArray.size() > 1);
    if (!rectTransform) rectTransform = GetComponent<RectTransform>();
    if (!rectTransform) return;
    rectTransform->SetAnchoredPosition(_start_pos);
    // Texts 20 and 50 high with an extra of 10 make a row of 80.
    rectTransform->SetHeight(height + GetTempHight());
}

float TooltipLocalString::SetTextSize(const Ref<Text>& text, bool _isTitle) {
    if (!text) return 0;
    const float height = text->GetPreferredHeight();
    // A title keeps its own box height but still counts in the sum.
    if (!_isTitle) text->GetRect().SetHeight(height);
    return height;
}

float TooltipLocalString::GetTempHight() const {
    const bool isCorrected =
        _tooltipType == TooltipLocalType::LeaderSkill &&
        std::ranges::count(correctionArray, LocalizeMgr::Instance()->currentLocaleType()) > 0;
    return isCorrected ? correctionHight : sizeHight;
}
