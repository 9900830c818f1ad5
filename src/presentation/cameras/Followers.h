#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

class BattleStage;

// Moves its object after the hero who is farthest along x, at the height and depth at which it began.
class FirstActorFollow : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<BattleStage> _battleStage;
    float _speed = 2;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Vector3 _offset;
    Vector3 _dest;
    float _lerpTime = 0;
};

// Keeps its object at an offset from a target, on the axes on which the offset is not 0.
class KeepDistanceFromCamera : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Transform> _target;  // empty: the main camera
    Vector3 _voffset;

protected:
    void OnStart() override;
    void OnUpdate() override;
};
