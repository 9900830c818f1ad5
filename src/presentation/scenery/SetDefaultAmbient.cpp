#include "presentation/scenery/SetDefaultAmbient.h"

#include "engine/Time.h"
#include "engine/space/Lighting.h"
#include "presentation/effects/ScreenEffectMgr.h"

DESCRIBE_COMPONENT(SetDefaultAmbient, Component, FIELDS(_Delay, _Duration, _StartColor, _EndColor))

void SetDefaultAmbient::Init() {
    SetCurAmbientColor(_StartColor);
    _startTime = Time::SinceStart();
    _curElapsedTime = 0;
    _bIsWorking = true;
}

void SetDefaultAmbient::SetCurAmbientColor(const Color& colour) { Lighting::SetAmbientColor(colour); }

void SetDefaultAmbient::OnEnable() {
    if (!_bIsWorking) Init();
}

void SetDefaultAmbient::OnUpdate() {
    if (!_bIsWorking || Time::SinceStart() < _startTime + _Delay) return;
    if (_curElapsedTime < _Duration) {
        _curElapsedTime += Time::DeltaTime();
        return SetCurAmbientColor(Color::Lerp(_StartColor, _EndColor, _curElapsedTime / _Duration));
    }
    SetCurAmbientColor(_EndColor);
    ScreenEffectMgr::Instance()->SetDefaultAmbientValue(1, _EndColor);
    _bIsWorking = false;
}
