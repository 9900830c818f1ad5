/*
 * Supplies battles with units, their shadows and markers, models, effects, projectiles and
 * ultimate actions, all as pooled copies of prefabs. Most loads go through Take, which yields null
 * when the pool is quitting or has no copy to give, and then set up the copy before handing it on.
 * The two asynchronous model loads ask ObjectPoolMgr directly and answer through a callback.
 * Unloads hand the copy to GiveBack, naming a method to run first where the component needs one.
 */
#include "assets/ResourcePool.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorPositionColor.h"
#include "battle/actor/ActorShadow.h"
#include "battle/combat/affects/AffectBone.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/UltimateSkillAction.h"
#include "battle/combat/projectiles/ProjectileObject.h"
#include "core/util/UtilLayer.h"
#include "data/tables/ActorTables.h"
#include "engine/space/BoxCollider.h"
#include "engine/world/Transform.h"

// What stands and flies on a battle map.

constexpr PoolObjType unitPool = PoolObjType::ActorComponent;
// The base, the shadow and the position marker share this pair, so the file name alone tells them
// apart within the pool.
constexpr AssetBundleType unitBundle = AssetBundleType::ActorComponent;

Ref<Actor> ResourceMgr::LoadActorBase() {
    return Take<Actor>(unitPool, unitBundle, "ActorBase", {.active = true});
}
// Release runs before the copy goes back. GiveBack fetches the scene object beforehand, because
// Release may empty the reference it was given.
void ResourceMgr::UnloadActorBase(const Ref<Actor>& actor) { GiveBack(actor, &Actor::Release); }

Ref<ActorShadow> ResourceMgr::LoadActorShadow() {
    return Take<ActorShadow>(unitPool, unitBundle, "ActorShadow", {.active = true});
}

void ResourceMgr::UnloadActorShadow(const Ref<ActorShadow>& shadow) { GiveBack(shadow); }

Ref<ActorPositionColor> ResourceMgr::LoadActorPositionColor() {
    return Take<ActorPositionColor>(unitPool, unitBundle, "ActorPositionColor", {.active = true});
}

void ResourceMgr::UnloadActorPositionColor(const Ref<ActorPositionColor>& marker) { GiveBack(marker); }

// ---- Models ----

static bool IsActorRow(const DataRef<GDS_Actor>& row) {
    // Logs the bad row here, so the three model loads need only return or answer with null.
    if (!row) Log::DebugError("invalid actor script");
    return static_cast<bool>(row);
}

Ref<ActorModelController> ResourceMgr::LoadActorModel(const Ref<SceneObject>& parent,
                                                      const DataRef<GDS_Actor>& row) {
    // Must come before Take, whose arguments already read Model and Bundle from the row.
    if (!IsActorRow(row)) return nullptr;
    // The row names its own bundle. Take adds it to the asset arguments only when it is not empty.
    const auto model =
        Take<ActorModelController>(PoolObjType::ActorModel, AssetBundleType::ActorModel, row->Model,
                                   {.active = true, .parent = parent, .bundle = row->Bundle});
    if (!model) return nullptr;
    // Position, scale and rotation are all written on every load, so nothing from an earlier use
    // of a pooled copy carries over to the next unit.
    model->GetTransform().SetLocalPosition(model->defaultPivotOffset);
    // Replaces the scale instead of multiplying it: a ModelScale of 1.2 gives (1.2, 1.2, 1.2)
    // however often the copy is reused.
    model->GetTransform().SetLocalScale(Vector3::one * row->ModelScale);
    model->GetTransform().SetLocalRotation(Quaternion::identity);
    // Called once the transform is final, so any size it measures already includes ModelScale.
    model->InitModelSize();
    model->InitAnimation(row);
    return model;
}

void ResourceMgr::LoadAsync_ActorModel(const Ref<Component>& requester,
                                       const Callback<void(Ref<ActorModelController>)>& result,
                                       const DataRef<GDS_Actor>& row) {
    // A bad row is answered at once, before this call returns, so the callback must be ready to
    // run inside the caller's own call.
    if (!IsActorRow(row)) return result(nullptr);
    // The pool gets the caller's callback as it is. The offset, scale and animation setup of
    // LoadActorModel is not applied by this method.
    ObjectPoolMgr::Instance()->LoadAsync(requester, result, PoolObjType::ActorModel,
                                         AssetBundleType::ActorModel, row->Model,
                                         {ResExtension::PREFAB, row->Bundle});
}

void ResourceMgr::LoadAsync_ActorModelWithToken(
    int32_t token, const Ref<Component>& requester,
    const Callback<void(Ref<ActorModelController>, int32_t)>& result, const DataRef<GDS_Actor>& row) {
    // The token goes back with the refusal too, so the caller can match the null to its request.
    if (!IsActorRow(row)) return result(nullptr, token);
    ObjectPoolMgr::Instance()->LoadAsyncWithToken(token, requester, result, PoolObjType::ActorModel,
                                                  AssetBundleType::ActorModel, row->Model,
                                                  {ResExtension::PREFAB, row->Bundle});
}

void ResourceMgr::UnloadActorModel(const Ref<ActorModelController>& model) {
    // Release runs first, while the model is still out of the pool.
    GiveBack(model, &ActorModelController::Release);
}

// ---- Effects and projectiles ----

Ref<FXEffect> ResourceMgr::LoadEffect(const std::string& name) {
    // A refused name gives null without a message from here; the log line below is for accepted
    // names that could not be loaded.
    if (!IsvalidEffectName(name)) return nullptr;
    // Taken as a bare SceneObject, so a prefab without an FXEffect still loads and can be given
    // one below.
    const auto object =
        Take<SceneObject>(PoolObjType::Effect, AssetBundleType::Effects, name, {.active = true});
    if (!object) {
        Log::DebugError("failed LoadEffect() effect name : " + name);
        return nullptr;
    }
    // Looks before adding, so a copy that already carries the component, from its prefab or from
    // an earlier load, does not get a second one.
    const Ref<FXEffect> effect = object->GetComponent<FXEffect>();
    return effect ? effect : object->AddComponent<FXEffect>();
}

// Common body of the affect and awake loads. The `failure` text becomes the start of the log line
// and must not be null, since the name is appended to it.
Ref<AffectBone> ResourceMgr::LoadEffectBone(const std::string& name, PoolObjType poolType,
                                            AssetBundleType bundleType, const char* failure) {
    if (!IsvalidEffectName(name)) return nullptr;
    const auto effect = Take<AffectBone>(poolType, bundleType, name, {.active = true});
    if (!effect) Log::DebugError(failure + name + ", check 'AffectBone' component");
    return effect;
}

// Differs from LoadAwakeEffect only in pool, bundle and message, so the same name in both would
// mean two separate prefabs.
Ref<AffectBone> ResourceMgr::LoadAffectEffect(const std::string& name) {
    return LoadEffectBone(name, PoolObjType::Effect_Affect, AssetBundleType::Effect_Affect,
                          "failed LoadAffectEffect() affect name : ");
}

Ref<AffectBone> ResourceMgr::LoadAwakeEffect(const std::string& name) {
    return LoadEffectBone(name, PoolObjType::Effect_Awake, AssetBundleType::Effect_Awake,
                          "failed LoadAwakeEffect() awake effect name : ");
}

Ref<ProjectileObject> ResourceMgr::LoadProjectile(const std::string& name) {
    if (!IsvalidEffectName(name)) return nullptr;
    // No options are passed, so activation and parent stay at the defaults of Taking; the caller
    // does the rest.
    const auto projectile =
        Take<ProjectileObject>(PoolObjType::Projectile, AssetBundleType::Projectiles, name);
    if (!projectile) {
        Log::DebugError("failed LoadProjectile() projectileName : " + name);
        return nullptr;
    }
    // The collider is written to further down. A copy without one goes back to the pool first, so
    // that refusing it does not leave it stranded outside.
    if (!projectile->_box_collider) {
        Log::DebugError("failed LoadEffect()! not found BoxCollider component. projectile_name: " + name);
        GiveBack(projectile);
        return nullptr;
    }
    // A wrong layer is only warned about and then corrected on this copy; the prefab itself is not
    // changed here.
    if (const int32_t layer = UtilLayer::GetProjectileLayer(); projectile->GetObject()->layer != layer) {
        Log::DebugWarning(" not Projectile Layer. projectile_name: " + name);
        projectile->GetObject()->layer = layer;
    }
    projectile->_box_collider->isTrigger = true;
    // Notes the size the collider has at this load, before the caller can resize it.
    projectile->_original_collider_size = projectile->_box_collider->size;
    return projectile;
}

void ResourceMgr::UnloadProjectile(const Ref<ProjectileObject>& projectile) { GiveBack(projectile); }

// Far above the map, where no camera of the battle looks.
Ref<UltimateSkillAction> ResourceMgr::LoadUltimateSkillAction(const std::string& actionName,
                                                              const Ref<Actor>&) {
    // The name alone decides what is loaded; the actor has no part in it.
    if (!IsValidUltiamteActionName(actionName)) return nullptr;
    const auto action = Take<UltimateSkillAction>(PoolObjType::UltimateSkillAction,
                                                  AssetBundleType::UltimateSkillAction, actionName);
    if (action)
        action->GetTransform().SetPosition({0, 300, 0});
    else
        Log::DebugError("fail Load() UltimateSkillAction name : " + actionName);
    return action;
}
