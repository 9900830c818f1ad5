#include "core/util/UtilLayer.h"

#include "engine/world/Scene.h"

int32_t UtilLayer::Find(Lasting<int32_t>& known, const char* name) {
    if (*known <= 0) *known = Layers::Find(name);
    return *known;
}

void UtilLayer::SetLayer(const Ref<SceneObject>& target, int32_t layer, bool recursively) {
    target->layer = layer;
    if (recursively)
        for (const Ref<SceneObject>& child : target->GetChildren()) SetLayer(child, layer, true);
}
