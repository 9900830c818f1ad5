#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

// The mark of a hero's or an item's element.
class ElementUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetElement(GDE_ActorElement element);  // no mark for None
    void Clear();
    static bool IsValidElementType(GDE_ActorElement element);

private:
    GDE_ActorElement _curElement = GDE_ActorElement::None;
    std::vector<Ref<SceneObject>> elementList;  // in the order of the elements
};
