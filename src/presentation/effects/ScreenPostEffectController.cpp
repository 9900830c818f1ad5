#include "presentation/effects/ScreenPostEffectController.h"

#include <algorithm>

void ScreenPostEffectController::Init(const Ref<Camera>& camera) {
    if (camera == _curCamera) return;
    Clear();
    _curCamera = camera;
}

void ScreenPostEffectController::SetPostEffect(PostEffectFlag flag, const Ref<Component>& effect, bool on) {
    if (on == IsUsingPostEffect_CurCamera(flag)) return;
    if (on) AddPostEffectFlag(flag);
    if (effect) effect->SetEnabled(on);
    if (!on) RemovePostEffectFlag(flag);
}

void ScreenPostEffectController::AddPostEffectFlag(PostEffectFlag flag) {
    ++(*_effectRefDic)[flag];
    _postEffectFlag |= flag;
}

void ScreenPostEffectController::RemovePostEffectFlag(PostEffectFlag flag) {
    if (const auto entry = _effectRefDic->find(flag); entry != _effectRefDic->end())
        entry->second = std::max(entry->second - 1, 0);
    _postEffectFlag &= ~flag;
}

int32_t ScreenPostEffectController::GetUsingPostEffectCount(PostEffectFlag flag) {
    const auto entry = _effectRefDic->find(flag);
    return entry == _effectRefDic->end() ? 0 : entry->second;
}
