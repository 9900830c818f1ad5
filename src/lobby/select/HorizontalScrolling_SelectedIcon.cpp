#include "lobby/select/HorizontalScrolling_SelectedIcon.h"

#include "core/util/ExtendMath.h"
#include "engine/Time.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/SceneObject.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/CombatIconUI.h"

DESCRIBE_COMPONENT(HorizontalScrolling_SelectedIcon, Component,
                   FIELDS(content, firstIcon, lastIcon, iconAlignValue, iconAlignMaxValue, iconAlignInterval,
                          scrollSpeed))

void HorizontalScrolling_SelectedIcon::OnCreate() {
    if (const Ref<SceneObject> group = content->GetObject()->FindChild("Group"))
        _groupTransform = group->GetComponent<RectTransform>();
    _defaultContentWidth = content->GetWidth();
    _defaultScrollWidth = content->GetParentRect()->GetWidth();
    _intervalMinWidth = std::trunc(_defaultContentWidth) - std::trunc(_defaultScrollWidth);
    _firstIconPosX = GetIconInterval(*firstIcon);
    _intervalMaxWidth = std::abs(GetIconInterval(*lastIcon) - _firstIconPosX);
    _contentWidth = _intervalMaxWidth + _defaultScrollWidth;
}

void HorizontalScrolling_SelectedIcon::OnEnable() {
    if (const Ref<CombatIconUI> icon = AdventureDataMgr::Instance()->selectedIcon)
        _prevIconPosX = GetIconInterval(icon->GetRect());
    OnCloseMapList();
    Listen(AdventureDataMgr::eventSelectedIcon,
           Bind<&HorizontalScrolling_SelectedIcon::OnSelectedIcon>(this));
    Listen(AdventureDataMgr::eventCloseMapList,
           Bind<&HorizontalScrolling_SelectedIcon::OnCloseMapList>(this));
}

void HorizontalScrolling_SelectedIcon::OnSelectedIcon(Ref<CombatIconUI> _obj) {
    if (!_obj) return;
    _prevIconPosX = content->GetAnchoredPosition().x;
    if (content->GetWidth() != _contentWidth) {
        content->SetWidth(_contentWidth);
        Slide(_groupTransform, _firstIconPosX);
    }
    Slide(content, GetIconInterval(_obj->GetRect()) - _firstIconPosX);
}

void HorizontalScrolling_SelectedIcon::OnCloseMapList() {
    const float x = content->GetAnchoredPosition().x;
    Slide(content, x == 0 ? 0 : x <= -_intervalMaxWidth ? -_intervalMinWidth : _prevIconPosX);
    content->SetWidth(_defaultContentWidth);
    Slide(_groupTransform, 0);
}

void HorizontalScrolling_SelectedIcon::SetScrollMove(const Ref<CombatIconUI>& _obj) {
    const float farthest = _defaultScrollWidth - _defaultContentWidth;
    Slide(content, std::min(std::max(GetIconInterval(_obj->GetRect()), farthest), 0.0f));
}

float HorizontalScrolling_SelectedIcon::GetIconInterval(const RectTransform& _transform) const {
    if (iconAlignValue >= iconAlignMaxValue) return 0;
    return iconAlignInterval +
           _defaultScrollWidth / static_cast<float>(iconAlignMaxValue) * static_cast<float>(iconAlignValue) -
           (_transform.GetAnchoredPosition().x + _transform.GetWidth() * 0.5f);
}

Routine HorizontalScrolling_SelectedIcon::OnScrollContentPosition(float _end_posX,
                                                                  Ref<RectTransform> _rect_transform) {
    if (!_rect_transform || _rect_transform->GetAnchoredPosition().x == _end_posX) co_return;
    const Vector2 start = _rect_transform->GetAnchoredPosition();
    for (float factor = 0; factor < 1;) {
        // A long frame, as when the list beside it is filled, does not swallow the slide.
        factor = std::min(factor + std::min(Time::DeltaTime(), 0.02f) / scrollSpeed, 1.0f);
        _rect_transform->SetAnchoredPosition({ExtendMath::Lerp(start.x, _end_posX, factor), start.y});
        co_await NextFrame();
    }
}
