/*
 * Opens, places and closes the single tooltip window. A click finds the widget's record and calls
 * ShowTooltipUI, which closes the previous window, loads the one for the record's kind, fills it,
 * attaches it to a canvas and positions it. The current window and its target are static and
 * shared by all widgets, so HideTooltipUI can be called from anywhere without knowing who opened
 * it.
 */
#include "ui/tooltips/TooltipTargetUI.h"

#include <algorithm>
#include <cmath>

#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/display/StandardItem.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(TooltipTargetUI, Component,
                   FIELDS(useTooltip, isFixPos, isHide, isAffect, tooltipOffset, _useTargetParentCanvas,
                          soundType, _tooltipData))

// ---- Touches ----

void TooltipTargetUI::OnPointerDown(const PointerEvent&) {
    if (isHide) HideTooltipUI();
    SoundMgr::Instance()->PlayUISound(soundType);
}

void TooltipTargetUI::OnPointerClick(const PointerEvent& event) {
    if (!useTooltip) return;
    // Looked up on the first click, then kept for later ones.
    if (!_tooltipData) _tooltipData = GetComponent<TooltipDataBase>();
    if (!_tooltipData) {
        Log::DebugError("invalid TooltipData");
        // Turns the widget off after one failed lookup, so the error is not logged on each further
        // click.
        useTooltip = false;
        return;
    }
    // Kept in a member because ShowAgain needs it after the event is over.
    pressPosition = event.pressPosition;
    *_isShow = true;
    ShowTooltipUI(Ref<TooltipTargetUI>(this), pressPosition, isFixPos, _useTargetParentCanvas);
    StartRoutine(ShowAgain());
}

// The tap that opens a tooltip is also a tap anywhere, which may close it in the same frame.
Routine TooltipTargetUI::ShowAgain() {
    co_await WaitRealSeconds(0.1f);
    // Showing starts with HideTooltipUI, so if the first window is still open it is replaced, not
    // doubled.
    ShowTooltipUI(Ref<TooltipTargetUI>(this), pressPosition, isFixPos, _useTargetParentCanvas);
    // Together with the wait above, _isShow stays true for about 0.4 seconds after the click.
    co_await WaitRealSeconds(0.3f);
    *_isShow = false;
}

void TooltipTargetUI::OnDisable() {
    // Compares with the current target, so disabling some other widget leaves the tooltip open.
    if (!isAffect && _curTooltipTarget->Get() == this) HideTooltipUI();
}

// ---- Showing ----

void TooltipTargetUI::ShowTooltipUI(Ref<TooltipTargetUI> target, Vector2 _press_pos, bool _is_fix_pos,
                                    bool useTargetParentCanvas) {
    // Comes before the checks: even a call without a target or record closes what is showing.
    HideTooltipUI();
    if (!target || !target->_tooltipData) return;
    const Ref<TooltipUIBase> window = ResourceMgr::Instance()->LoadTooltipUI(KindOf(*target->_tooltipData));
    if (!window) return;
    *_curTooltipUI = window;
    // The window is already registered as current here, so on failure HideTooltipUI can unload it.
    // The target is recorded only after success.
    if (!window->InitData(target->_tooltipData)) return HideTooltipUI();
    *_curTooltipTarget = target;

    const Ref<SceneObject> object = window->GetObject();
    const Ref<Canvas> canvas =
        useTargetParentCanvas ? GetParentCanvas(target->GetObject()) : UIMgr::Instance()->uiCanvas();
    if (canvas) object->SetParent(canvas->GetObject(), false);
    object->SetAsLastSibling();
    object->GetTransform().SetLocalScale({1, 1, 1});
    window->Show(false);
    // The HideTooltipUI call at the top has popped the previous handler, so repeated shows do not
    // pile them up.
    GameMgr::PushEscapeFunc(Bind<&TooltipTargetUI::HideTooltipUI>());
    if (_is_fix_pos)
        SetFixPosition(object->GetRect(), *target);
    else
        SetPosition(object->GetRect(), *target, _press_pos);
}

void TooltipTargetUI::HideTooltipUI() {
    // Also when the window has gone with its scene: the back key would do nothing any more.
    GameMgr::PopEscapeFunc(Bind<&TooltipTargetUI::HideTooltipUI>());
    *_curTooltipTarget = nullptr;
    // The static is emptied before unloading, so a nested call would find no window and not unload
    // it twice.
    const Ref<TooltipUIBase> window = std::exchange(*_curTooltipUI, nullptr);
    // While the program quits the window is not handed back to ResourceMgr.
    if (window && !ObjectPoolMgr::IsQuitting()) ResourceMgr::Instance()->UnloadTooltipUI(window);
}

Ref<TooltipUIBase> TooltipTargetUI::curTooltipUI() { return *_curTooltipUI; }

TooltipType TooltipTargetUI::KindOf(TooltipDataBase& data) {
    // A standard record takes the kind its item asks for; with an empty slot it falls back to its
    // own, Standard.
    auto* const standard = dynamic_cast<TooltipData_Standard*>(&data);
    const Shared<StandardItem> item = standard ? standard->GetItemData() : nullptr;
    return item ? item->GetTooltipType() : data.GetTooltipType();
}

Ref<Canvas> TooltipTargetUI::GetParentCanvas(const Ref<SceneObject>& myself) {
    return myself->GetOutermostComponentInParents<Canvas>();
}

// ---- Placing. A window's position is its upper left corner; that of the canvas is its middle. ----

void TooltipTargetUI::SetFixPosition(RectTransform& window, const TooltipTargetUI& target) {
    window.SetAnchoredPosition3D({target.tooltipOffset.x, target.tooltipOffset.y, 0});
}

void TooltipTargetUI::SetPosition(RectTransform& window, const TooltipTargetUI& target, Vector2 pressed) {
    const Ref<Canvas> canvas = UIMgr::Instance()->uiCanvas();
    const std::optional<Vector2> point = canvas->GetRect().ScreenToLocal(pressed, canvas->GetDrawingCamera());
    // If the press does not map onto the canvas, the window stays where it is.
    if (!point) return;
    // Read after InitData has filled the window, since the alignment and the limits below depend
    // on it.
    const Vector2 size = window.GetSize();
    const TooltipAlignType align =
        GetAlignType(Math::ToInt(std::abs(point->x + size.x + target.GetRect().GetWidth())),
                     Math::ToInt(std::abs(point->y - size.y)));
    const Vector2 place = GetAlignPos(align, *point, size, target, true);
    // Half the canvas, as its origin is the middle: 1920 by 1080 gives 960 and 540.
    const Vector2 corner = canvas->GetRect().GetSize() * 0.5f;
    // The window hangs right and down from its corner. At 400 by 300 on that canvas, x is at most
    // 560 and y lies between -240 and 540. The upper limit is applied last, so a window taller
    // than the canvas is aligned with the top edge.
    window.SetLocalPosition(
        {std::min(place.x, corner.x - size.x), std::min(std::max(place.y, size.y - corner.y), corner.y), 0});
}

TooltipAlignType TooltipTargetUI::GetAlignType(int32_t width, int32_t height) {
    const Vector2 room = UIMgr::Instance()->uiCanvas()->GetRect().GetSize();
    // Joins one vertical and one horizontal flag, so Bottom with Right is 12. A measure equal to
    // the canvas size still gives Bottom or Right.
    return (room.y < static_cast<float>(height) ? TooltipAlignType::Top : TooltipAlignType::Bottom) |
           (room.x < static_cast<float>(width) ? TooltipAlignType::Left : TooltipAlignType::Right);
}

Vector2 TooltipTargetUI::GetAlignPos(TooltipAlignType align, Vector2 point, Vector2 size,
                                     const TooltipTargetUI& target, bool useGap) {
    // The gap applies to x only. For a press at x 100, a window 400 wide and an offset of 10,
    // Right gives 140 and Left gives -340, which leaves 40 between the window's right edge and the
    // finger.
    const float gap = useGap ? TOOLTIP_OFFSET : 0;
    const Vector2 offset = target.tooltipOffset;
    return {HasFlag(align, TooltipAlignType::Left) ? point.x - (size.x + gap + offset.x)
                                                   : point.x + gap + offset.x,
            HasFlag(align, TooltipAlignType::Top) ? point.y - offset.y : point.y + offset.y};
}
