#pragma once

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

// Fades the ambient light in when its scene begins, and makes the result what screen effects return to.
class SetDefaultAmbient : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();
    void SetCurAmbientColor(const Color& colour);

    float _Delay = 0, _Duration = 1;
    Color _StartColor = Color::white, _EndColor = Color::white;

protected:
    void OnCreate() override { Init(); }
    void OnEnable() override;
    void OnUpdate() override;

private:
    float _startTime = 0, _curElapsedTime = 0;
    bool _bIsWorking = false;
};
