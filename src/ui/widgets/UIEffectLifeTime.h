#pragma once

#include "core/Game.h"
#include "core/pools/SelfPoolClass.h"
#include "engine/world/Object.h"

namespace engine {
class SceneObject;
}

// How long an effect on the interface still lasts. UIMgr counts it down and takes the effect away.
class UIEffectLifeTime {
public:
    inline static SelfPoolClass<UIEffectLifeTime> pool;

    // Without autoDelete it stays.
    void Init(bool autoDelete, float lifeTime, const Ref<SceneObject>& effect);
    bool UpdateDeltaTime(float delta);  // false when its time is over
    void StopEffect() {}
    float GetRemainedTime() const { return _remainedTime; }
    Ref<SceneObject> GetEffect() const { return _effect; }

private:
    bool _autoDelete = true;
    float _remainedTime = 0;
    Ref<SceneObject> _effect;
};
