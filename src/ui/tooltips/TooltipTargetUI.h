#pragma once

#include "engine/math/Vector2.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"
#include "presentation/sound/UISoundType.h"
#include "ui/tooltips/TooltipTypes.h"

namespace engine {
class Canvas;
}

class TooltipDataBase;
class TooltipUIBase;

// A tap on this widget shows the tooltip for the record on its object. One tooltip shows at a time, until the
// next touch anywhere (see CheckTouch), the back key, or until its widget is hidden.
class TooltipTargetUI : public Component,
                        public PointerDownHandler,
                        public PointerClickHandler,
                        public PointerUpHandler {
    DESCRIBED_COMPONENT
public:
    static constexpr float TOOLTIP_OFFSET = 30;  // from the finger

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override {}

    static void ShowTooltipUI(Ref<TooltipTargetUI> target, Vector2 _press_pos, bool _is_fix_pos,
                              bool useTargetParentCanvas);
    static void HideTooltipUI();
    static void TouchHideTooltipUI() { HideTooltipUI(); }
    static bool isCurTooltipTarget() { return static_cast<bool>(*_curTooltipTarget); }
    static Ref<TooltipUIBase> curTooltipUI();
    static Ref<Canvas> GetParentCanvas(const Ref<SceneObject>& myself);  // the outermost

    bool useTooltip = true;
    bool isFixPos = false;  // at `tooltipOffset` of the canvas, not near the finger
    bool isHide = false;    // a press closes the one that shows
    bool isAffect = false;  // it stays when this widget goes
    Vector2 tooltipOffset;
    bool _useTargetParentCanvas = false;  // for widgets on a canvas above the interface, as in message boxes
    UISoundType soundType{};
    Ref<TooltipDataBase> _tooltipData;

    inline static Lasting<bool> _isShow;  // for a moment after a tap

protected:
    void OnDisable() override;

private:
    Routine ShowAgain();
    static TooltipType KindOf(TooltipDataBase& data);
    static void SetFixPosition(RectTransform& window, const TooltipTargetUI& target);
    static void SetPosition(RectTransform& window, const TooltipTargetUI& target, Vector2 pressed);
    static TooltipAlignType GetAlignType(int32_t width, int32_t height);
    static Vector2 GetAlignPos(TooltipAlignType align, Vector2 point, Vector2 size,
                               const TooltipTargetUI& target, bool useGap);

    inline static Lasting<Ref<TooltipUIBase>> _curTooltipUI;
    inline static Lasting<Ref<TooltipTargetUI>> _curTooltipTarget;
    Vector2 pressPosition;
};
