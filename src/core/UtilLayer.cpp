#include "core/UtilLayer.h"

#include <utility>

#include "engine/Scene.h"

// Objects without a layer of their own are on layer 0.
void UtilLayer::NameLayers() {
    constexpr std::pair<int32_t, const char*> layers[] = {{5, "UI"},       {6, "HUD"},   {7, "UIEffect"},
                                                          {8, "Actor"},    {9, "Stage"}, {10, "Projectile"},
                                                          {11, "Tutorial"}};
    for (const auto& [layer, name] : layers) Layers::Set(layer, name);
}

int32_t UtilLayer::Find(Lasting<int32_t>& known, const char* name) {
    if (*known <= 0) *known = Layers::Find(name);
    return *known;
}

void UtilLayer::SetLayer(const Ref<SceneObject>& target, int32_t layer, bool recursively) {
    target->layer = layer;
    if (recursively)
        for (const Ref<SceneObject>& child : target->GetChildren()) SetLayer(child, layer, true);
}
