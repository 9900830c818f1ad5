/*
 * Hides all marks and then shows the one whose place in the list is the number of the element. An
 * element outside the valid range, or past the end of the list, leaves them all hidden.
 */
#include "ui/widgets/ElementUI.h"

#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ElementUI, Component, FIELDS(elementList))

void ElementUI::SetElement(GDE_ActorElement element) {
    if (element == _curElement) return;
    Clear();
    _curElement = element;
    const auto index = static_cast<size_t>(ToInt(element));
    if (IsValidElementType(element) && index < elementList.size())
        Helper_UI::SetActive(elementList[index], true);
}

void ElementUI::Clear() {
    for (const Ref<SceneObject>& mark : elementList) Helper_UI::SetActive(mark, false);
}

bool ElementUI::IsValidElementType(GDE_ActorElement element) {
    return element >= GDE_ActorElement::Fire && element < GDE_ActorElement::End;
}
