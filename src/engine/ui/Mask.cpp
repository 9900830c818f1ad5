#include "engine/ui/Mask.h"

#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(Mask, Component, FIELDS())

void Mask::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.mask = Ref<Mask>(this);
}

void Mask::OnEnable() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForDrawing();
}

void Mask::OnDisable() { Mask::OnEnable(); }

}  // namespace engine
