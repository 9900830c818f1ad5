#include "presentation/effects/PostEffectProcess.h"

#include <stdexcept>

#include "presentation/effects/ScreenPostEffectController.h"

void PostEffectProcess::StopCurPostEffect() {
    if (const Shared<ScreenPostEffectController> controller = GetCurPostEffectController())
        controller->StopPostEffect(GetScreenEffectTypeToPostEffectType(effectType()));
}

void PostEffectProcess::ApplyDefault() {
    StopCurPostEffect();
    _curPostEffectCamera = nullptr;
}

Routine PostEffectProcess::OnProcess_Execute(float) { throw std::logic_error("not implemented"); }
Routine PostEffectProcess::OnProcess_Undo(float) { throw std::logic_error("not implemented"); }
