#pragma once

#include <vector>

#include "battle/combat/effects/FXElement.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "engine/world/Component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

class DistortionMgr;
class VFXElementBase;

// How long an effect lives. 0: until it is released.
class FX_LifeTime : public Component {
    DESCRIBED_COMPONENT
public:
    float LifeTime = 2;
};

// A pooled visual effect. FXEffectMgr starts it; from then on it runs by itself, on frame time, and goes back to
// its pool at the end of its life. Each use has an identity of its own: every Ref to it is empty from then on.
class FXEffect : public Component {
    DESCRIBED_COMPONENT
public:
    enum class FX_EFFECT_TYPE { Default, Normal, NonTarget, BGEffect, End };
    static constexpr float DEF_DEFAULT_LIFE_TIME = 2;
    static constexpr float DEF_MAX_LIFE_TIME = 120;

    void Init_Default();  // stays where it is
    void Init_Normal(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone, float modelScale,
                     bool pause, const FireEffectInfo& info);
    void Init_NonTarget(const Ref<SceneObject>& owner, const Vector3& position, const Vector3& direction,
                        bool pause);
    void Init_BGEffect(const Vector3& position, const Vector3& direction);
    void Release();  // harmless when it does not run

    void SetHide(bool hide);
    void SetScale(float scale) { _fx_element.SetScale(scale); }
    void SetLifeTime(float seconds) { _life_time = seconds; }  // for its later uses too
    float lifeTime() const { return _life_time; }
    void SetUseUnscaledUpdate(bool unscaled);
    void AddOffset(const Vector3& offset);

    void OnActorPause(Ref<SceneObject> owner, bool pause);
    void OnActorDie(Ref<SceneObject> owner);

    // Where it goes when it is asked for by name alone.
    BONE_TYPE eBoneType{};
    EFFECT_ATTACH_TYPE eEffectAttachType = EFFECT_ATTACH_TYPE::ONCE_POSITION;
    EFFECT_FORWARD_TYPE eEffectForwardType = EFFECT_FORWARD_TYPE::TEAM;
    Vector3 vEffectOffsetPos;
    Vector3 vEffectOffsetRot;
    Vector3 vEffectOffsetScale{1, 1, 1};
    bool isInheritOwnerScale = true;
    float fAdjustmentPosition = 1;

    bool _useDistortion = false;
    std::vector<Ref<VFXElementBase>> _vfxElements;  // ended with the effect
    std::vector<Ref<Renderer>> rendererList;        // what SetHide switches
    float _DelayRunDissolve = 0;                    // 0: never
    std::vector<Ref<Renderer>> _dissolveRenders;

    bool _attachedToItem = false;  // lives as long as the item, beyond the longest life

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    bool IsRunning() const { return _current_effect != FX_EFFECT_TYPE::End; }
    void InitLifeTime();
    // False when it runs already.
    bool Start(FX_EFFECT_TYPE kind, const Ref<SceneObject>& owner, float scale, bool attached, bool pause);
    void Stop();
    void Place(const Vector3& position, const Vector3& direction);
    bool IsSameOwnerTR(const Ref<SceneObject>& owner) const;
    void OnReturnToPool(Ref<SceneObject> returned);
    void RunDissolve(bool first);
    void SetDissolve(bool on);
    void EndVFXElements();
    float DeltaTime() const;

    FXElement _fx_element;
    FX_EFFECT_TYPE _current_effect = FX_EFFECT_TYPE::End;  // End while it does not run
    Ref<SceneObject> _owner_transform;
    Ref<SceneObject> _target_bone_transform;
    FireEffectInfo _fire_info;
    float _life_time = DEF_DEFAULT_LIFE_TIME;
    float _elapse_time = 0;
    float _curDissolve = 0;
    std::vector<Ref<Material>> _dissolveMats;
    bool _useUnscaledDeltatime = false;
    bool _pause = false;
    bool _hide = false;
    Ref<DistortionMgr> _distortion;  // the one that counts it
};
