#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

// What flashes on a skill button when its skill becomes ready: an effect that the scene holds, or else a new one
// from the pool each time.
class SkillReadyEffect : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* skillReady = "UI_Skill_on";

    void ActivateEffect();
    Ref<SceneObject> GetTopCanvas() const;  // the outermost one above; itself without one

    Ref<SceneObject> _effect;
    float _lifetime = 2;
    bool _autoDelete = true;  // hides the one of the scene when its time is over
    bool _useRuntimeEffect = true;
    bool _createAsChild = true;  // or on the canvas, over everything else
    Vector3 _runtimeEffectScale = Vector3::one;

protected:
    void OnUpdate() override;

private:
    float _remained = 0;
};
