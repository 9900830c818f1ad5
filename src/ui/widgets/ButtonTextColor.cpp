/*
 * Compares the toggle, the button and the cover with their last seen states in each update and
 * recolours the label only on a change. They are checked in this order, so when several change in
 * one frame the last one decides.
 */
#include "ui/widgets/ButtonTextColor.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ButtonTextColor, Component,
                   FIELDS(button, toggle, blindImage, defaultColor, interactableColor, _text))

void ButtonTextColor::SetText(bool _is_default) {
    if (!_text) _text = GetComponent<Text>();
    if (_text) _text->SetColor(_is_default ? defaultColor : interactableColor);
}

void ButtonTextColor::OnCreate() {
    if (button) {
        _interactable = button->IsInteractive();
        SetText(_interactable);
        Helper_UI::SetActive(blindImage, !_interactable);
    }
    // Read after the button has switched the cover, so both lead to the same colour.
    if (blindImage) {
        _activeSelf = blindImage->IsActiveSelf();
        SetText(!_activeSelf);
    }
}

void ButtonTextColor::OnUpdate() {
    // The toggle is not read at creation; one that starts switched on sets its colour here, in the
    // first update.
    if (toggle && toggle->IsOn() != _toggleOn) {
        _toggleOn = toggle->IsOn();
        SetText(_toggleOn);
    }
    if (button && button->IsInteractive() != _interactable) {
        _interactable = button->IsInteractive();
        SetText(_interactable);
        Helper_UI::SetActive(blindImage, !_interactable);
    }
    if (blindImage && blindImage->IsActiveSelf() != _activeSelf) {
        _activeSelf = blindImage->IsActiveSelf();
        SetText(!_activeSelf);
    }
}
