#pragma once

#include <string>

#include "engine/world/Component.h"

namespace engine {

// What scenes and code use but do not own: textures, sprites, clips, materials, templates. It is made by the
// place that loaded it, or by code with `new`, and ends with Destroy.
class Asset : public Object {
public:
    const TypeInfo& GetType() const override { return StaticType(); }
    static const TypeInfo& StaticType();

    std::string name;

protected:
    Asset() = default;
};

}  // namespace engine
