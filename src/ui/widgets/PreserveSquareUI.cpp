/*
 * Copies one side of the rectangle to the other on creation, on enabling and one frame after the
 * start.
 */
#include "ui/widgets/PreserveSquareUI.h"

#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

DESCRIBE_COMPONENT(PreserveSquareUI, Component, FIELDS(axisType))

void PreserveSquareUI::OnCreate() {
    if (const Ref<Image> image = GetComponent<Image>()) image->SetKeepsAspect(false);
    UpdatePreserveAspect();
}

void PreserveSquareUI::UpdatePreserveAspect() {
    // 200 by 120 becomes 200 by 200 with Vertical, otherwise 120 by 120.
    if (axisType == Axis::Vertical)
        GetRect().SetHeight(GetRect().GetWidth());
    else
        GetRect().SetWidth(GetRect().GetHeight());
}

// By then everything around it has its size.
Routine PreserveSquareUI::UpdateNextFrame() {
    co_await NextFrame();
    UpdatePreserveAspect();
}
