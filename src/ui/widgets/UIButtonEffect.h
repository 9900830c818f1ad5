#pragma once

#include <string>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "ui/widgets/UIButtonTypes.h"

class UIEffectLifeTime;

// The effect of a button that is touched: a new one from the pool each time, or one that the scene holds.
class UIButtonEffect : public Component, public PointerDownHandler, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* NormalClickEffect = "normal_click_effect";
    static constexpr const char* ParticleClickEffect = "particle_click_effect";
    static constexpr const char* ParticleBoxEffect = "particle_box_effect";
    static constexpr const char* ParticleTabEffect = "particel_tab_effect";
    static constexpr const char* ParticleSelectEffect = "FX_target_select";

    static std::string GetEffectFileName(UIButtonEffectType type);

    void ActivateEffect();
    Ref<SceneObject> GetTopCanvas() const { return TopCanvasOf(GetObject()); }
    // The outermost one above; the button itself when there is none.
    static Ref<SceneObject> TopCanvasOf(const Ref<SceneObject>& button);
    // An effect from the pool, in the middle of the button. Empty when there is none of that name.
    static Shared<UIEffectLifeTime> ShowOn(const Ref<SceneObject>& button, const std::string& name,
                                           bool asChild, const Vector3& scale, float lifetime);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    UIButtonEventType _eventType = UIButtonEventType::Down;
    bool _useRuntimeEffect = true;
    bool _createAsChild = true;  // or on the canvas, over everything else
    UIButtonEffectType _effectType = UIButtonEffectType::Particle;
    Ref<SceneObject> _effect;  // the one of the scene
    float _lifetime = 2;       // 0: for ever
    bool _autoDelete = true;   // hides the one of the scene when its time is over
    float _remained = 0;
    Vector3 _runtimeEffectScale = Vector3::one;
    Shared<UIEffectLifeTime> _effectLife;  // of the last new one
};

// An effect where the finger is.
class UIButtonPosEffect : public Component, public PointerDownHandler, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void CreateUIeffect(const PointerEvent& event);
    void DeleteEffect(const Shared<UIEffectLifeTime>& effect);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnDisable() override;

private:
    UIButtonEventType _evnetType = UIButtonEventType::Click;
    float _lifetime = 2;
    bool _autoDelete = true;  // otherwise there is one at most, which goes with the next or with the button
    Shared<UIEffectLifeTime> _effecttime;
    Ref<SceneObject> _effect;  // that the timer was for: timers are used again
    std::string effectname;
    Ref<SceneObject> _parent;  // the interface canvas without one
    float _zorder = 0;
};
