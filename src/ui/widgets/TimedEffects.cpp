/*
 * Shows pooled effects for a limited time. Show takes an object, places it and hands it to Add,
 * which pairs it with a pooled timer in the list. Each update advances the timers, and Remove
 * returns both the object and its timer to their pools.
 */
#include "ui/widgets/TimedEffects.h"

#include "assets/ResExtension.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/Time.h"
#include "engine/world/Transform.h"
#include "ui/widgets/UIEffectLifeTime.h"

DESCRIBE_COMPONENT(TimedEffects, Component, FIELDS())

Ref<SceneObject> TimedEffects::Take(const std::string& name) {
    return ObjectPoolMgr::Instance()->Load(PoolObjType::Effect, AssetBundleType::UI_Effect, name,
                                           {ResExtension::PREFAB});
}

void TimedEffects::GiveBack(const Ref<SceneObject>& effect) {
    if (!ObjectPoolMgr::IsQuitting()) ObjectPoolMgr::Instance()->RemoveInstance(effect);
}

TimedEffects::Timer TimedEffects::Show(const std::string& name, const Ref<SceneObject>& parent,
                                       const Vector3& position, float lifetime, float zorder) {
    const Ref<SceneObject> effect = Take(name);
    if (!effect) return nullptr;
    effect->SetParent(parent);
    Transform& place = effect->GetTransform();
    // The world position goes in after the parent and before the depth; set later, it would
    // overwrite zorder.
    place.SetPosition(position);
    const Vector3 local = place.GetLocalPosition();
    place.SetLocalPosition({local.x, local.y, zorder});
    effect->SetActive(true);
    return Add(effect, lifetime);
}

TimedEffects::Timer TimedEffects::Add(const Ref<SceneObject>& effect, float lifetime) {
    const Timer timer = UIEffectLifeTime::pool.Load();
    timer->Init(lifetime != 0, lifetime, effect);
    _uieffects.push_back(timer);
    return timer;
}

void TimedEffects::Remove(const Timer& given) {
    const Timer timer = given;                       // it may be the one in the list
    if (std::erase(_uieffects, timer) == 0) return;  // it may be another effect's by now
    timer->StopEffect();
    GiveBack(timer->GetEffect());
    // The timer goes back last, because the effect is still read from it above.
    UIEffectLifeTime::pool.Unload(timer);
}

void TimedEffects::OnUpdate() {
    // Going backwards, a removal shifts only timers already visited. The check against the size
    // covers a list that became shorter during the loop.
    for (size_t i = _uieffects.size(); i-- > 0;)
        if (i < _uieffects.size() && !_uieffects[i]->UpdateDeltaTime(Time::DeltaTime()))
            Remove(_uieffects[i]);
}
