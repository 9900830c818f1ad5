#pragma once

#include <array>
#include <memory>
#include <vector>

#include "battle/combat/EffectTypes.h"
#include "engine/math/Vector3.h"
#include "engine/world/SceneObject.h"

namespace engine {
class Renderer;
}

class ElementUnitBase;

// Drives the moving parts of an effect, an affect's effect or a projectile, which each own one: a common clock,
// the scale of the owner's model, pause, and real time.
class FXElement {
public:
    static constexpr bool DEFAULT_EFFECT_MIRROR = false;

    FXElement();
    ~FXElement();

    void Listup(const Ref<SceneObject>& owner);  // once, when the owner is created
    // At every use. Starts unpaused, whatever `pause` says; what is attached has its parent's scale already.
    void Init(float scale, bool attached, bool pause);
    void Update(float dt);
    void SetScale(float scale);
    void SetPause(bool pause);
    void SetUnscaledUpdate(bool unscaled);
    const Vector3& defaultScale() const { return _defaultScale; }  // of the owner, as it was made

private:
    std::array<std::unique_ptr<ElementUnitBase>, static_cast<size_t>(ElementUnitType::End)> element_units;
    std::vector<Ref<Renderer>> _renderers;  // those that it was made to show
    Vector3 _defaultScale{1, 1, 1};
    Ref<SceneObject> _fxTransform;
    float _elapseTime = 0;
    bool _pause = false;
    float _scale = 1;
};
