#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

class UIEffectLifeTime;

// The effects on the interface: takes them from the pool and gives each back when its time is over. Part of UIMgr.
class TimedEffects : public Component {
    DESCRIBED_COMPONENT
public:
    using Timer = Shared<UIEffectLifeTime>;

    static Ref<SceneObject> Take(const std::string& name);
    static void GiveBack(const Ref<SceneObject>& effect);

    // At a place in the world, but at the depth `zorder` of its parent. Empty without such an effect.
    Timer Show(const std::string& name, const Ref<SceneObject>& parent, const Vector3& position,
               float lifetime, float zorder);
    Timer Add(const Ref<SceneObject>& effect, float lifetime);  // 0: until it is removed
    void Remove(const Timer& timer);

protected:
    void OnUpdate() override;

private:
    std::vector<Timer> _uieffects;
};
