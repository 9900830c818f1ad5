#include "ui/widgets/UIBadge.h"

#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(UIBadge, Component, FIELDS(_badgeMark, _txtNum))

void UIBadge::Init(int32_t num) {
    Helper_UI::SetActive(_badgeMark, num > 0);
    if (_txtNum) _txtNum->SetText(std::to_string(num));
}
