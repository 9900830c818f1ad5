/*
 * Setters store their value and mark the object's RectTransform for drawing, and attaching puts a
 * reference to the group into that rectangle's parts.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(CanvasGroup, Component, FIELDS(alpha, interactive, takesHits, ignoresParentGroups))

void CanvasGroup::SetAlpha(float value) {
    // Setting the same alpha again marks nothing.
    if (alpha == value) return;
    alpha = value;
    MarkChanged();
}

void CanvasGroup::SetTakesHits(bool on) {
    takesHits = on;
    MarkChanged();
}

void CanvasGroup::SetIgnoresParentGroups(bool on) {
    ignoresParentGroups = on;
    MarkChanged();
}

void CanvasGroup::MarkChanged() {
    // An object without a RectTransform has nothing to mark.
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForDrawing();
}

void CanvasGroup::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.group = Ref<CanvasGroup>(this);
}

}  // namespace engine
