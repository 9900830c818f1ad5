#pragma once

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/platform/Log.h"

// For the source files of ResourceMgr. `T` is a component, or SceneObject for the copy itself:
//
//     Ref<ActorShadow> ResourceMgr::LoadActorShadow() {
//         return Take<ActorShadow>(PoolObjType::ActorComponent, AssetBundleType::ActorComponent,
//                                  "ActorShadow", {.active = true});
//     }
//     void ResourceMgr::UnloadActorShadow(const Ref<ActorShadow>& shadow) { GiveBack(shadow); }
//     void ResourceMgr::UnloadActorHPBar(const Ref<ActorHPBar>& bar) { GiveBack(bar, &ActorHPBar::Clear); }
template <class T>
Ref<T> ResourceMgr::Take(PoolObjType poolType, AssetBundleType bundleType, const std::string& file,
                         const Taking& how) {
    if (ObjectPoolMgr::IsQuitting()) return nullptr;
    const Ref<ObjectPoolMgr> pool = ObjectPoolMgr::Instance();
    AssetArgs args = {ResExtension::PREFAB};
    if (!how.bundle.empty()) args.push_back(how.bundle);
    if constexpr (std::is_same_v<T, SceneObject>) {
        const Ref<SceneObject> taken = pool->Load(poolType, bundleType, file, args);
        if (taken) Place(taken, how);
        return taken;
    } else {
        const Ref<T> taken = pool->Load<T>(poolType, bundleType, file, args);
        if (taken) Place(taken->GetObject(), how);
        return taken;
    }
}

template <class T, class Prepare> void ResourceMgr::GiveBack(const Ref<T>& taken, Prepare prepare) {
    if (!taken) return;
    const Ref<SceneObject> instance = taken->GetObject();  // preparing may empty `taken`
    Log::Guarded("ResourceMgr", [&] { std::invoke(prepare, *taken); });
    GiveBack(instance);
}
