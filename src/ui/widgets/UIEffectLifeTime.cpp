#include "ui/widgets/UIEffectLifeTime.h"

void UIEffectLifeTime::Init(bool autoDelete, float lifeTime, const Ref<SceneObject>& effect) {
    _autoDelete = autoDelete;
    _remainedTime = lifeTime;
    _effect = effect;
}

bool UIEffectLifeTime::UpdateDeltaTime(float delta) {
    if (!_autoDelete) return true;
    _remainedTime -= delta;
    return _remainedTime > 0;
}
