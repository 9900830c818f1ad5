/*
 * Fits a panel to a picture of fixed ratio, or moves it to a side of that picture. The start hook
 * takes the panel's own rectangle, and each update then compares screen size and ratio with the
 * last ones used, so layout work is done only after a change.
 */
#include "presentation/cameras/CameraCrop.h"

#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/ui/RectTransform.h"

DESCRIBE_COMPONENT(CameraCrop, Component, FIELDS(targetRatio, minRatio, _camera))
DESCRIBE_COMPONENT(CameraCropDeco, Component, FIELDS(targetAspect, _offsetWidth, _offsetX, _decoalign))

void CameraCropDeco::OnStart() {
    // No real ratio is 0, so the first call gets past the comparison and lays the panel out.
    _latestTargetRatio = 0;
    _target = &GetRect();
    UpdatePosition();
}

void CameraCropDeco::UpdatePosition() {
    const int32_t width = Device::Get().screenWidth, height = Device::Get().screenHeight;
    const float ratio = targetAspect.x / targetAspect.y;
    if (!_target ||
        (width == _latestScreenWidth && height == _latestScreenHeight && ratio == _latestTargetRatio))
        return;
    _latestScreenWidth = width;
    _latestScreenHeight = height;
    _latestTargetRatio = ratio;

    const Vector2 screen(static_cast<float>(width), static_cast<float>(height));
    const bool isWider = screen.x / screen.y > ratio;
    // Half the picture's width in pixels. On a 2400 x 1080 screen at 16:9 it is 960, so a centre
    // panel becomes 1960 wide with the default extra 40, and side panels go to -960 or 960 plus
    // their offset outwards. On a screen that is not wider, the centre panel fills it and side
    // panels are not moved.
    const float half = ratio * screen.y * 0.5f;
    if (_decoalign == DecoAlign::CENTER)
        _target->SetSizeDelta(isWider ? Vector2(2 * half + _offsetWidth, screen.y) : screen);
    else if (isWider)
        _target->SetLocalPosition({(half + _offsetX) * (_decoalign == DecoAlign::RIGHT ? 1 : -1), 0, 0});
}
