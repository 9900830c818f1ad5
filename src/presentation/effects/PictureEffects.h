#pragma once

#include <string>
#include <vector>

#include "presentation/effects/ScreenEffectProcess.h"

namespace engine {
class SceneObject;
}
class FadeCamera;

// The screen effects that change the look or the pace of the whole picture.

// Dims the ambient light. Its end brings back the bars over the units, and the shading of its owner.
class ScreenEffect_DarkChange final : public ScreenEffectProcess {
public:
    ScreenEffect_DarkChange() : ScreenEffectProcess(ScreenEffectType::DarkChange) {}

    float ambientIntensity = 0;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine DimTo(float goal, float speed);
};

// Tints the ambient light.
class ScreenEffect_ColorChange final : public ScreenEffectProcess {
public:
    ScreenEffect_ColorChange() : ScreenEffectProcess(ScreenEffectType::ColorChange) {}

    Color ambientLight;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine TintTo(Color goal, float speed);
};

// Slows or hastens the game. It counts real time, and waits while the game is paused.
class ScreenEffect_SpeedChange final : public ScreenEffectProcess {
public:
    ScreenEffect_SpeedChange() : ScreenEffectProcess(ScreenEffectType::SpeedChange) {}

    float timeScale() const { return _timeScale; }
    void set_timeScale(float value);  // from 0.1 to 10

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine ScaleTo(float goal, float speed);

    float _timeScale = 0.1f;
};

// Puts the light out, hides the scenery and shows a large effect in its place.
class ScreenEffect_BackgroundEffect final : public ScreenEffectProcess {
public:
    ScreenEffect_BackgroundEffect() : ScreenEffectProcess(ScreenEffectType::BackgroundEffect) {}
    ScreenEffectFlag GetCurIgnoreFlag() const override { return ScreenEffectFlag::IgnoreDarkChange; }

    static constexpr float BG_EFFECT_DISTANCE = 60.0f;
    static constexpr float MUL_EFFECT_SCALE = 0.175f;

    std::string effectName;
    std::vector<Ref<SceneObject>> backgroundGroup;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine DimTo(float goal, float speed);
    void BringSceneryBack();
    void LoadBGEffect();
    void ReleaseBGEffect();
    void SetVisible_BackgroundGroup(bool is_on);
    void StartMoveEffectProcess();
    void StopMoveEffectProcess();
    Routine OnMoveEffectProcess();

    Ref<Transform> _bgEffect;
    RoutineHandle _moveEffectProcess;
};

// Blends the picture of the main camera toward a colour.
class ScreenEffect_FadeOutIn final : public ScreenEffectProcess {
public:
    ScreenEffect_FadeOutIn() : ScreenEffectProcess(ScreenEffectType::FadeOutIn) {}

    Ref<FadeCamera> GetCurFadeCamera(bool bToUndo, bool bReset);  // adds one to the main camera if need be
    Ref<FadeCamera> GetSyncToolFadeCam() const { return nullptr; }

    Color _clr;  // its alpha is how much of the picture stays

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine FadeTo(Ref<FadeCamera> fade, float goal, float speed);

    Ref<FadeCamera> _fadecam;
};

// Darkens the corners. The manager keeps none of this kind.
class ScreenEffect_Vignette final : public ScreenEffectProcess {
public:
    ScreenEffect_Vignette() : ScreenEffectProcess(ScreenEffectType::PostProcess_Vignette) {}

    float intensity = 0;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine RampTo(float goal, float speed);

    float _savedIntensity = 0;
};
