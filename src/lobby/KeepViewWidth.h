#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Beside a camera: on a screen narrower than 16:9 it shows more above and below instead of less at the sides, as
// the canvases do.
class KeepViewWidth : public Component {
    DESCRIBED_COMPONENT
public:
    float fieldOfView = 60;  // at 16:9

protected:
    void OnLateUpdate() override;
};
