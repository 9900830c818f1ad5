/*
 * Runs one pooled effect from its start to its return to the pool. Each Init_ method goes through
 * Start, which resets what the last use left and subscribes to the static events of FXEffectMgr.
 * OnUpdate then drives the parts, follows the bone and counts life and dissolve until Release
 * calls Stop and gives the object back to ResourceMgr. _current_effect tells whether it runs:
 * Start accepts a new use only while it is End.
 */
#include "battle/combat/effects/FXEffect.h"

#include "assets/ResourceMgr.h"
#include "battle/combat/effects/DistortionMgr.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "battle/combat/effects/VFXElements.h"
#include "engine/Time.h"
#include "engine/space/Material.h"
#include "engine/space/Renderer.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(FX_LifeTime, Component, FIELDS(LifeTime))
DESCRIBE_COMPONENT(FXEffect, Component,
                   FIELDS(eBoneType, eEffectAttachType, eEffectForwardType, vEffectOffsetPos,
                          vEffectOffsetRot, vEffectOffsetScale, isInheritOwnerScale, fAdjustmentPosition,
                          _useDistortion, _vfxElements, rendererList, _DelayRunDissolve, _dissolveRenders))

void FXEffect::OnCreate() {
    _fx_element.Listup(GetObject());
    InitLifeTime();
}

// The object's own FX_LifeTime goes before the 2-second default. A value of -1 becomes 2 and 300
// becomes 120, while 0 passes untouched and switches off the first life test in OnUpdate.
void FXEffect::InitLifeTime() {
    if (const Ref<FX_LifeTime> own = GetComponent<FX_LifeTime>()) _life_time = own->LifeTime;
    if (_life_time < 0) {
        Log::DebugError("invalid life time! [" + GetName() + "]");
        _life_time = DEF_DEFAULT_LIFE_TIME;
    } else if (_life_time > DEF_MAX_LIFE_TIME) {
        Log::DebugWarning("over max life time! [" + GetName() + "]");
        _life_time = DEF_MAX_LIFE_TIME;
    }
}

void FXEffect::OnEnable() {
    if (!_useDistortion) return;
    _distortion = DistortionMgr::Instance();
    DistortionMgr::UseDistortion(true);
}

void FXEffect::OnDisable() {
    // The use is given back only to the manager that counted it in OnEnable; one that has replaced
    // it since must not lose a use it did not count.
    if (_distortion && _distortion == DistortionMgr::Instance()) DistortionMgr::UseDistortion(false);
    _distortion = nullptr;
    EndVFXElements();
    // The pool takes back all that is out at a change of scene, without a word.
    if (IsRunning() && !GetObject()->IsActiveSelf()) Stop();
}

// ---- Beginning and end ----

void FXEffect::Init_Default() { Start(FX_EFFECT_TYPE::Default, nullptr, 1, false, false); }

void FXEffect::Init_Normal(const Ref<SceneObject>& owner, const Ref<SceneObject>& bone, float modelScale,
                           bool pause, const FireEffectInfo& info) {
    // A refused start must leave at once, or the running use would get the new bone and info.
    // InitializeEffect comes last and sets the final scale, so Start leaves the scale alone for
    // this kind.
    if (!Start(FX_EFFECT_TYPE::Normal, owner, modelScale, info.IsAttachType(), pause)) return;
    _target_bone_transform = Helper_Effect::GetBoneTR(owner, bone, info.eBoneType);
    _fire_info = info;
    FXEffectMgr::InitializeEffect(owner, _target_bone_transform, GetObject(), info);
}

void FXEffect::Init_NonTarget(const Ref<SceneObject>& owner, const Vector3& position,
                              const Vector3& direction, bool pause) {
    if (Start(FX_EFFECT_TYPE::NonTarget, owner, 1, false, pause)) Place(position, direction);
}

void FXEffect::Init_BGEffect(const Vector3& position, const Vector3& direction) {
    if (Start(FX_EFFECT_TYPE::BGEffect, nullptr, 1, false, false)) Place(position, direction);
}

void FXEffect::Place(const Vector3& position, const Vector3& direction) {
    GetTransform().SetPosition(position);
    GetTransform().SetForward(direction);
}

bool FXEffect::Start(FX_EFFECT_TYPE kind, const Ref<SceneObject>& owner, float scale, bool attached,
                     bool pause) {
    if (IsRunning()) return false;
    _current_effect = kind;
    _owner_transform = owner;
    // Back to game time before the parts begin, so a caller that wants real time must ask after
    // the Init_ call.
    SetUseUnscaledUpdate(false);
    _pause = pause;
    _hide = _attachedToItem = false;
    _elapse_time = _curDissolve = 0;
    _fx_element.Init(scale, attached, pause);
    // Its last use may have given it another size.
    if (kind != FX_EFFECT_TYPE::Normal) GetTransform().SetLocalScale(_fx_element.defaultScale());
    FXEffectMgr::eventChangeActorPause.Add(Bind<&FXEffect::OnActorPause>(this));
    FXEffectMgr::eventActorDie.Add(Bind<&FXEffect::OnActorDie>(this));
    FXEffectMgr::eventReturnToPool.Add(Bind<&FXEffect::OnReturnToPool>(this));
    return true;
}

void FXEffect::Release() {
    if (!IsRunning()) return;
    // Stopping first means that an OnDisable caused by the unload finds End and does not stop a
    // second time.
    Stop();
    Log::Guarded("FXEffect::Release() ", [&] { ResourceMgr::Instance()->UnloadEffect(GetObject()); });
}

void FXEffect::Stop() {
    _current_effect = FX_EFFECT_TYPE::End;
    _attachedToItem = false;
    _owner_transform = _target_bone_transform = nullptr;
    SetDissolve(false);
    FXEffectMgr::eventChangeActorPause.Remove(Bind<&FXEffect::OnActorPause>(this));
    FXEffectMgr::eventActorDie.Remove(Bind<&FXEffect::OnActorDie>(this));
    FXEffectMgr::eventReturnToPool.Remove(Bind<&FXEffect::OnReturnToPool>(this));
    EndVFXElements();
    RenewIdentity();
}

void FXEffect::EndVFXElements() {
    for (const Ref<VFXElementBase>& element : _vfxElements)
        if (element) element->EndVFX();
}

// ---- Each frame ----

void FXEffect::OnUpdate() {
    if (!IsRunning()) return;
    const float dt = DeltaTime();
    _fx_element.Update(dt);
    if (_current_effect == FX_EFFECT_TYPE::Normal)
        FXEffectMgr::UpdatePosition(_owner_transform, _target_bone_transform, GetObject(), _fire_info);

    // Tested before the time is added: with a life of 2 and frames of 0.5, the fifth update
    // releases it. A life of 0 skips this test, but the next one still ends it past 120 seconds
    // unless _attachedToItem is set.
    if (_life_time != 0 && _elapse_time >= _life_time) return Release();
    _elapse_time += dt;
    if (_elapse_time > DEF_MAX_LIFE_TIME && !_attachedToItem) return Release();

    if (_DelayRunDissolve > 0.001f && _elapse_time >= _DelayRunDissolve) {
        // Taken before the time is added, so the keyword goes on once per use.
        const bool first = _curDissolve <= 0;
        _curDissolve += dt;
        RunDissolve(first);
    }
}

// Pause does not count on real time. On game time it slows to a thousandth instead of stopping, so
// 2 seconds of life would take 2000.
float FXEffect::DeltaTime() const {
    if (_useUnscaledDeltatime) return Time::UnscaledDeltaTime();
    return _pause ? Time::DeltaTime() * 0.001f : Time::DeltaTime();
}

void FXEffect::RunDissolve(bool first) {
    if (_dissolveMats.empty())
        for (const Ref<Renderer>& renderer : _dissolveRenders)
            if (renderer)
                for (const Ref<Material>& material : renderer->GetMaterials())
                    if (material) _dissolveMats.push_back(material);
    if (first) SetDissolve(true);
    // Twice the time, so _Dissolve is 0.5 after a quarter of a second and 1 after half.
    for (const Ref<Material>& material : _dissolveMats)
        if (material) material->SetFloat("_Dissolve", 2 * _curDissolve);
}

void FXEffect::SetDissolve(bool on) {
    for (const Ref<Material>& material : _dissolveMats)
        if (material) material->SetKeyword("_DISSOLVE_ON", on);
}

// ---- What its caller and its owner do to it ----

void FXEffect::SetHide(bool hide) {
    if (rendererList.empty() || std::exchange(_hide, hide) == hide) return;
    for (const Ref<Renderer>& renderer : rendererList)
        if (renderer) renderer->SetEnabled(!hide);
}

void FXEffect::SetUseUnscaledUpdate(bool unscaled) {
    if (std::exchange(_useUnscaledDeltatime, unscaled) != unscaled) _fx_element.SetUnscaledUpdate(unscaled);
}

// An effect that follows its bone loses this at the next UpdatePosition, which sets the position
// anew.
void FXEffect::AddOffset(const Vector3& offset) {
    GetTransform().SetPosition(GetTransform().GetPosition() + offset);
}

// Null matches nothing; otherwise an effect without an owner would answer to it.
bool FXEffect::IsSameOwnerTR(const Ref<SceneObject>& owner) const {
    return owner && _owner_transform == owner;
}

void FXEffect::OnActorPause(Ref<SceneObject> owner, bool pause) {
    if (_useUnscaledDeltatime || !IsSameOwnerTR(owner) || _pause == pause) return;
    _pause = pause;
    _fx_element.SetPause(pause);
}

void FXEffect::OnActorDie(Ref<SceneObject> owner) {
    if (!IsSameOwnerTR(owner) || !_pause) return;
    _pause = false;
    _fx_element.SetPause(false);
}

// What stands free plays to its end, and no longer hears of the next unit on its owner's object.
void FXEffect::OnReturnToPool(Ref<SceneObject> returned) {
    const bool isTied = _fire_info.IsAttachType() || _fire_info.IsAttachUpdateType();
    // _fire_info may be left from an earlier use, but Stop empties the bone, so only a Normal use
    // gets past this test.
    if (isTied && _target_bone_transform && _target_bone_transform->IsChildOf(returned)) return Release();
    if (!IsSameOwnerTR(returned)) return;
    // Lifts the pause while the owner still matches; once it is forgotten, no event of that unit
    // could.
    OnActorDie(returned);
    _owner_transform = nullptr;
}
