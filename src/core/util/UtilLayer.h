#pragma once

#include "core/Game.h"
#include "engine/world/Lasting.h"
#include "engine/world/SceneObject.h"

// The numbers of the layers that the game knows by name, and setting an object's layer.
class UtilLayer {
public:
    static int32_t GetProjectileLayer() { return Find(_layerProjectile, "Projectile"); }
    static int32_t GetActorLayer() { return Find(_layerActor, "Actor"); }
    static int32_t GetStageLayer() { return Find(_layerStage, "Stage"); }

    static void SetLayer(const Ref<SceneObject>& target, int32_t layer, bool recursively);

private:
    static int32_t Find(Lasting<int32_t>& known, const char* name);

    inline static Lasting<int32_t> _layerProjectile;
    inline static Lasting<int32_t> _layerActor;
    inline static Lasting<int32_t> _layerStage;
};
