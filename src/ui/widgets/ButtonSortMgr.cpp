/*
 * Trades the clicked option with the one on show, tells both callbacks and then toggles the list.
 * Texts and names of the parent objects are swapped together, so that the reported name keeps
 * fitting the label. A sub window that opens closes the list.
 */
#include "ui/widgets/ButtonSortMgr.h"

#include <utility>

#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ButtonSortMgr, Component, FIELDS(text_Basic, ActiveObject, strActive),
                   OPERATIONS(OnClick_SortBtn, SetActiveFalseObject, OnClick_SetActive))

void ButtonSortMgr::OnClick_SortBtn(const Ref<SceneObject>& option) {
    if (option) SwapText(option->GetComponentInChildren<Text>(true));
    // Runs after the swap, when strActive is already the new order. A null option swaps nothing
    // and reports the old order again.
    EventFunc();
    _nofityGenric(strActive);
    SetActiveObject();
}

// The option takes the place of the chosen one, and that its.
void ButtonSortMgr::SwapText(const Ref<Text>& label) {
    if (!label || !text_Basic || label == text_Basic) return;
    const std::string chosen = label->GetText();
    label->SetText(text_Basic->GetText());
    text_Basic->SetText(chosen);
    const Ref<SceneObject> header = text_Basic->GetObject()->GetParent();
    const Ref<SceneObject> option = label->GetObject()->GetParent();
    // With the header "Level" and the option "Grade", the header becomes "Grade", which is then
    // reported.
    std::swap(header->name, option->name);
    strActive = header->name;
}

void ButtonSortMgr::SetActiveObject() { OnClick_SetActive(ActiveObject); }

void ButtonSortMgr::SetActiveObject(bool on) { Helper_UI::SetActive(ActiveObject, on); }

void ButtonSortMgr::OnClick_SetActive(const Ref<SceneObject>& object) {
    if (object) object->SetActive(!object->IsActiveSelf());
}

void ButtonSortMgr::OnEnable() {
    Listen(UIMgr::eventOpenSubWindow, Bind<&ButtonSortMgr::OnChangeEventSubWindow>(this));
}

void ButtonSortMgr::OnChangeEventSubWindow(SubWindowType type) {
    if (type != SubWindowType::none) SetActiveFalseObject();
}
