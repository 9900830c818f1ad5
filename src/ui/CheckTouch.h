#pragma once

#include "core/Game.h"
#include "engine/platform/Input.h"
#include "engine/world/Component.h"

// Hides the open tooltip as soon as a finger touches the screen anywhere.
class CheckTouch : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnEnable() override;

private:
    void OnTouchBegin(TouchPhase type, int32_t id, float curX, float curY, float distX, float distY);
    void OnClick(int32_t id, float curX, float curY);
};
