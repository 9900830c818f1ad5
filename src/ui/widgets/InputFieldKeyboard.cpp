/*
 * Starts editing a text field on a touch, after writing its localized placeholder; without a field
 * from the scene it takes the one on its own object.
 */
#include "ui/widgets/InputFieldKeyboard.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(InputFieldKeyboard, Component, FIELDS(LocalKeyPlaceHold, _placeHold, _InputField))

void InputFieldKeyboard::OnEnable() {
    if (!_InputField) _InputField = GetComponent<InputField>();
}

void InputFieldKeyboard::OnPointerDown(const PointerEvent& event) {
    if (!event.hit || !_InputField) return;
    if (_placeHold) _placeHold->SetText(Localized(LocalKeyPlaceHold));
    _InputField->BeginEditing();
}
