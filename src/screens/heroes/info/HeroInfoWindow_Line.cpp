#include "screens/heroes/info/HeroInfoWindow_Line.h"

#include <algorithm>

#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(HeroInfoWindow_Line, Component, FIELDS(_status))

void HeroInfoWindow_Line::AddID(const Ref<HeroInfoWindow_SkillSlot>& slot) {
    if (std::ranges::count(_list, slot) == 0) _list.push_back(slot);
}

bool HeroInfoWindow_Line::IsLearnedSlot(const Ref<HeroInfoWindow_SkillSlot>& owner) const {
    return std::ranges::any_of(
        _list, [&](const auto& slot) { return slot && slot != owner && slot->state == SlotState::Learned; });
}

void HeroInfoWindow_Line::SetLine(TreeLine state) {
    const bool hasAllLooks = _status.size() > 2;
    if (hasAllLooks) _state = state;
    for (size_t i = 0; i < _status.size(); ++i)
        Helper_UI::SetActive(_status[i], hasAllLooks && i == static_cast<size_t>(state));
}
