#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {
class CanvasGroup;
class Graphic;
class Mesh;
class RectTransform;
}  // namespace engine

// Small movements that a scene puts on its widgets. They run while they are enabled; switched off they wait
// where they are. One that is over switches itself off.
class TweenCustom : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(TweenType, int32_t, None = 0, Once, Loop, PingPong, OnlyAlpha)

    Curve animationCurve{.keys = {{0, 0, 0, 1}, {1, 1, 1, 0}}};
    float duration = 1;  // of a pass, in seconds

protected:
    // One frame of it.
    void Play(TweenType type, float seconds);
    virtual void Show() {}       // the value at the factor
    virtual void TurnRound() {}  // start and end change places

    float factor = 0;  // to 1
};

class TweenColorCustom : public TweenCustom {
    DESCRIBED_COMPONENT
public:
    TweenType colorPlayType = TweenType::Once;
    Color startColor = Color::white;
    Color EndColor = Color::white;
    // OnlyAlpha fades these, too.
    Ref<RectTransform> childObj;
    std::vector<Ref<RectTransform>> rectList;

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void Show() override;
    void TurnRound() override;

private:
    void FadeOut();

    Ref<Graphic> render;
    std::vector<Ref<Graphic>> renderList;
};

class TweenPositionCustom : public TweenCustom {
    DESCRIBED_COMPONENT
public:
    TweenType positionPlayType = TweenType::Once;
    Vector3 startPos;  // of the anchored position
    Vector3 endPos;

    // Once from where the object is, in real time, and then hides it.
    Routine startTweenPosition();

protected:
    void OnUpdate() override;
    void Show() override;
    void TurnRound() override { std::swap(startPos, endPos); }
};

class TweenRotationCustom : public TweenCustom {
    DESCRIBED_COMPONENT
public:
    TweenType rotationPlayType = TweenType::Once;  // Loop: turns about its own z axis without an end
    Vector3 startRot;                              // in degrees
    Vector3 endRot;

protected:
    void OnUpdate() override;
    void Show() override;
    void TurnRound() override { std::swap(startRot, endRot); }
};

// Follows no curve.
class TweenScaleCustom : public TweenCustom {
    DESCRIBED_COMPONENT
public:
    TweenType PlayType = TweenType::Once;
    Vector3 startScale;
    Vector3 endScale;

protected:
    void OnUpdate() override;
    void Show() override;
    void TurnRound() override { std::swap(startScale, endScale); }

private:
    float SmoothedStep();

    float smoothedStep = 0;
};

// Fades a canvas group in.
class TweenCanvasAlpha : public Component {
    DESCRIBED_COMPONENT
public:
    void SetToMax();  // to the end at once

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    Ref<CanvasGroup> _canvasGroup;
    Curve _alphaCurve;  // without keys it is fully there at once
    float _maxTime = 1;
    bool _loop = false;
    bool _startOnEnable = true;
    float _curFactor = 0;
};

// Shows a mesh in place of what the widget on its object draws.
class UI_CustomMeshRenderer : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Mesh> _mesh;

protected:
    void OnStart() override { OnUpdate(); }
    void OnUpdate() override;

private:
    Ref<Mesh> _currentMesh;
};
