#include "engine/world/Component.h"

#include "engine/world/Transform.h"
#include "engine/world/World.h"

namespace engine {

const TypeInfo& Component::StaticType() {
    static const TypeInfo info = detail::ObjectType("Component", &Object::StaticType(), {}, {},
                                                    typeid(Component), sizeof(Component), nullptr);
    return info;
}

const std::string& Component::GetName() const { return GetObject()->name; }
Transform& Component::GetTransform() const { return GetObject()->GetTransform(); }
RectTransform& Component::GetRect() const { return GetObject()->GetRect(); }

void Component::SetEnabled(bool on) { World::SetEnabled(*this, on); }

bool Component::IsActiveAndEnabled() const {
    return enabled && object != nullptr && object->activeInHierarchy && !ending;
}

}  // namespace engine
