#pragma once

#include "presentation/effects/PostEffectFlag.h"
#include "presentation/effects/ScreenEffectProcess.h"

// The kind of screen effect that is reserved for picture effects. The manager makes none, and it cannot run.
class PostEffectProcess : public ScreenEffectProcess {
public:
    using ScreenEffectProcess::ScreenEffectProcess;

    void StopCurPostEffect();
    Shared<ScreenPostEffectController> GetCurPostEffectController() const {
        return GetPostEffectController(_curPostEffectCamera);
    }
    static PostEffectFlag GetScreenEffectTypeToPostEffectType(ScreenEffectType) {
        return PostEffectFlag::None;
    }

protected:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;

    Ref<Camera> _curPostEffectCamera;
};
