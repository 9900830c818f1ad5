#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Keeps its rectangle square.
class PreserveSquareUI : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(Axis, int32_t, Horizontal = 0, Vertical)

    void UpdatePreserveAspect();

    Axis axisType = Axis::Vertical;  // the side that follows the other one

protected:
    void OnCreate() override;
    void OnEnable() override { UpdatePreserveAspect(); }
    void OnStart() override { StartRoutine(UpdateNextFrame()); }

private:
    Routine UpdateNextFrame();
};
