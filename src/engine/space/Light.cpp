#include "engine/space/Light.h"

#include "engine/space/ActiveList.h"

namespace engine {

DESCRIBE_COMPONENT(Light, Component,
                   FIELDS(kind, color, intensity, range, spotAngle, castsShadows, layerMask))

static ActiveList<Light> active;

const std::vector<Ref<Light>>& Light::AllActive() { return active.All(); }
void Light::OnEnable() { active.Add(this); }
void Light::OnDisable() { active.Remove(this); }

}  // namespace engine
