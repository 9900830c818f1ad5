/*
 * Keeps the lights that are enabled in one list, which each joins and leaves by itself, so that
 * AllActive needs no search.
 */
#include "engine/space/Light.h"

#include "engine/world/ActiveList.h"

namespace engine {

DESCRIBE_COMPONENT(Light, Component,
                   FIELDS(kind, color, intensity, range, spotAngle, castsShadows, layerMask))

static ActiveList<Light> activeLights;

const std::vector<Ref<Light>>& Light::AllActive() { return activeLights.All(); }
void Light::OnEnable() { activeLights.Add(this); }
void Light::OnDisable() { activeLights.Remove(this); }

}  // namespace engine
