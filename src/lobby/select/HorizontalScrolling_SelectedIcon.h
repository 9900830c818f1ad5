#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class CombatIconUI;

// Slides a chapter strip until the tapped icon stands at one fixed place. For that the strip is widened, so that
// its first and last icon get there too. Icons have their pivot on their left edge.
class HorizontalScrolling_SelectedIcon : public Component {
    DESCRIBED_COMPONENT
public:
    void OnSelectedIcon(Ref<CombatIconUI> _obj);
    void OnCloseMapList();                                         // back to the narrow strip
    void SetScrollMove(const Ref<CombatIconUI>& _obj);             // as near as the narrow strip gets
    float GetIconInterval(const RectTransform& _transform) const;  // the content's x that brings it there
    Routine OnScrollContentPosition(float _end_posX, Ref<RectTransform> _rect_transform);

    Ref<RectTransform> content;  // holds the icons in its child "Group"
    Ref<RectTransform> firstIcon;
    Ref<RectTransform> lastIcon;
    int32_t iconAlignValue = 0;     // the place; from iconAlignMaxValue on nothing slides
    int32_t iconAlignMaxValue = 4;  // into how many parts the view is cut
    float iconAlignInterval = 30;
    float scrollSpeed = 0.2f;  // the seconds of a slide

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { _prevIconPosX = 0; }

private:
    void Slide(const Ref<RectTransform>& rect, float x) { StartRoutine(OnScrollContentPosition(x, rect)); }

    Ref<RectTransform> _groupTransform;
    float _defaultContentWidth = 0;
    float _defaultScrollWidth = 0;  // of the view
    float _intervalMinWidth = 0;    // how far the narrow strip moves
    float _intervalMaxWidth = 0;    // and the wide one
    float _firstIconPosX = 0;
    float _contentWidth = 0;  // of the wide strip
    float _prevIconPosX = 0;
};
