/*
 * Rewires buttons when the screen starts, so that a click opens a message box instead. Buttons
 * below the listed objects are redirected in any case; with the flag set, those below its own
 * object follow, except for the ones spared by reference or by name.
 */
#include "ui/widgets/ButtonRemover.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(ButtonRemover, Component,
                   FIELDS(_bAutoCoolectAndDisable, _exceptAutoDisable, _exceptAutoDisableByName,
                          _disabledButtons),
                   OPERATIONS(OnClickButton))

void ButtonRemover::OnStart() {
    for (const Ref<SceneObject>& object : _disabledButtons)
        if (object)
            for (const Ref<Button>& button : object->GetComponentsInChildren<Button>(true)) Redirect(button);
    if (!_bAutoCoolectAndDisable) return;
    for (const Ref<Button>& button : GetObject()->GetComponentsInChildren<Button>(true)) {
        // A part may stand anywhere in the name: "Shop" spares "BtnShopOpen". An empty part would
        // spare every button.
        const bool isNamed = std::ranges::any_of(_exceptAutoDisableByName, [&](const std::string& part) {
            return button->GetName().find(part) != std::string::npos;
        });
        if (!isNamed && std::ranges::find(_exceptAutoDisable, button) == _exceptAutoDisable.end())
            Redirect(button);
    }
}

void ButtonRemover::Redirect(const Ref<Button>& button) {
    button->clicked.bindingsEnabled = false;
    // Has to come before Add, or it would drop the new handler too.
    button->clicked.Clear();
    button->clicked.Add(Bind<&ButtonRemover::OnClickButton>(this));
}

void ButtonRemover::OnClickButton() {
    MessageBoxMgr::Instance()->ShowMessage_Default({}, "Message", Localized("ui_popup_not_developed"));
}
