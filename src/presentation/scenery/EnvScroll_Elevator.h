#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WidgetAnimator;
}

// Starts the ride of a platform when a clip of the scene says so.
class EnvScroll_Elevator : public Component {
    DESCRIBED_COMPONENT
public:
    void OnStartPrepareAni();

private:
    Ref<WidgetAnimator> _ani;
};

// A piece of scenery that sinks from one local height to another.
class EnvScroll_ElevatorObject : public Component {
    DESCRIBED_COMPONENT
public:
    void SetPosY(float y);
    void SetRatio(float ratio) { SetPosY(startPosY - _interval * ratio); }
    bool IsSameEndPosY() const;  // or lower

    float startPosY = 0, endPosY = 0;

protected:
    void OnCreate() override;
    void OnEnable() override { SetPosY(startPosY); }

private:
    float _interval = 0;
};
