#include "engine/space/Visibility.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/space/Renderer.h"

namespace engine {

DESCRIBE_COMPONENT(VisibilityListener, Component, FIELDS())

ViewVolume::ViewVolume(const Matrix4& toClip, int32_t layerMask) : layerMask(layerMask) {
    const auto& m = toClip.m;
    for (size_t i = 0; i < sides.size(); ++i) {
        const size_t row = i / 2;
        const float sign = i % 2 == 0 ? 1 : -1;
        sides[i] = {{m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row]},
                    m[15] + sign * m[12 + row]};
    }
}

ViewVolume::ViewVolume(const Camera& camera)
    : ViewVolume(camera.GetProjection() * camera.GetWorldToCamera(), camera.layerMask) {}

bool ViewVolume::ShowsLayerOf(const Component& component) const {
    const int32_t layer = component.GetObject()->layer;
    return layer < 0 || layer > 31 || (static_cast<uint32_t>(layerMask) >> layer & 1) != 0;
}

bool ViewVolume::Touches(const Bounds& bounds) const {
    return std::all_of(sides.begin(), sides.end(), [&](const Side& side) {
        const float reach = Vector3::Dot(Vector3::Max(side.inwards, -side.inwards), bounds.extents);
        return Vector3::Dot(side.inwards, bounds.center) + side.offset + reach >= 0;
    });
}

static std::vector<Ref<VisibilityListener>> listeners;
const bool VisibilityListener::isInFrame = Engine::OnPhase(Phase::Draw, &TellAll, -1);

void VisibilityListener::OnAttached() { listeners.emplace_back(this); }

void VisibilityListener::TellAll() {
    std::erase(listeners, nullptr);
    if (listeners.empty()) return;
    std::vector<ViewVolume> views;
    for (const Ref<Camera>& camera : Camera::AllActive()) views.emplace_back(*camera);
    const auto isSeen = [&](const Ref<Renderer>& renderer) {
        if (!renderer || !renderer->IsEnabled()) return false;
        const Bounds bounds = renderer->GetWorldBounds();
        return std::any_of(views.begin(), views.end(), [&](const ViewVolume& view) {
            return view.ShowsLayerOf(*renderer) && view.Touches(bounds);
        });
    };

    for (size_t i = 0; i < listeners.size(); ++i) {  // hooks may add to them
        const Ref<VisibilityListener> listener = listeners[i];
        if (!listener) continue;
        const bool visible = listener->GetObject()->IsActive() && isSeen(listener->GetComponent<Renderer>());
        if (visible == std::exchange(listener->isVisible, visible)) continue;
        Log::Guarded("a change of visibility",
                     [&] { visible ? listener->OnBecameVisible() : listener->OnBecameInvisible(); });
    }
}

}  // namespace engine
