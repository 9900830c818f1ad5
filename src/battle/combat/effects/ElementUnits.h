#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/SceneObject.h"

namespace engine {
class AnimationPlayer;
class ParticleSystem;
class TrailRenderer;
class WidgetAnimator;
}  // namespace engine

class AnimationScrollTexture;
class AnimationSpriteSheet;
class BillboardLookAt;

// All parts of one kind in an effect, as FXElement drives them. Parts below inactive objects are not found.
class ElementUnitBase {
public:
    virtual ~ElementUnitBase() = default;

    virtual void Listup(const SceneObject& owner) = 0;
    virtual void Init() {}
    virtual void Update(float clock);
    virtual void SetScale(float) {}
    void SetUnscaledUpdate(bool unscaled);
    void SetPauseElement(bool paused);

protected:
    virtual void ApplySpeed() {}  // after a change of pause or of the kind of time
    // On real time it makes up for the game's speed, and the part's own speed no longer counts.
    float GetUnscaleSpeed(float defaultSpeed) const;
    float GetSpeed(float defaultSpeed) const;

    bool isUnscaledUpdate = false;
    bool pause = false;
};

class ElementUnit_Animator final : public ElementUnitBase {
public:
    void Listup(const SceneObject& owner) override;
    void Init() override;  // clips that were cut short begin again

private:
    void ApplySpeed() override;

    std::vector<Ref<WidgetAnimator>> animators;
    std::vector<Ref<AnimationPlayer>> players;
};

// Shows the textures' animations at the effect's time, in place of their own.
template <class Animation> class ElementUnit_Texture final : public ElementUnitBase {
public:
    void Listup(const SceneObject& owner) override {
        animations = owner.GetComponentsInChildren<Animation>();
        for (const Ref<Animation>& animation : animations) animation->SetSelfUpdate(false);
    }
    void Update(float clock) override {
        for (const Ref<Animation>& animation : animations)
            if (animation && animation->IsEnabled()) animation->Update_Impl(clock);
    }

private:
    std::vector<Ref<Animation>> animations;
};
using ElementUnit_AnimationSpriteSheet = ElementUnit_Texture<AnimationSpriteSheet>;
using FXElement_AnimationScrollTexture = ElementUnit_Texture<AnimationScrollTexture>;

class FXElement_ParticleSystem final : public ElementUnitBase {
public:
    void Listup(const SceneObject& owner) override;
    void SetScale(float scale) override;

private:
    struct PolParticle {
        Ref<ParticleSystem> particle_system;
        float default_start_size;
        float playback_speed;
    };
    void ApplySpeed() override;

    std::vector<PolParticle> particles;
};

class FXElement_TrailRenderer final : public ElementUnitBase {
public:
    void Listup(const SceneObject& owner) override;
    void SetScale(float scale) override;
    float GetTrailRendererTime(float defaultTime) const;  // a paused trail lasts twice as long

private:
    struct PolTrail {
        Ref<TrailRenderer> trail_renderer;
        float default_min_size;
        float default_max_size;
        float default_time;
    };
    void ApplySpeed() override;

    std::vector<PolTrail> trails;
};

// Billboards turn by themselves; this only lists them.
class FXElement_BillBoard final : public ElementUnitBase {
public:
    void Listup(const SceneObject& owner) override;

    std::vector<Ref<BillboardLookAt>> billboards;
};
