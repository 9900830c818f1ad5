/*
 * Gives the panel its one look, whatever the progress: the clear image and the effect go off, the
 * blind goes on, and the button gets the progress text.
 */
#include "meta/missions/MissionAllComplete.h"

#include "engine/ui/Text.h"
#include "net/ServerTime.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(MissionAllComplete, Component, FIELDS(clearImage, effectObject, blindImage, buttonText))

void MissionAllComplete::OnUpdate() { _curDateTime = ServerTime::Instance()->Now(); }

void MissionAllComplete::SetActiveMissionClear() {
    Helper_UI::SetActive(clearImage, false);
    Helper_UI::SetActive(effectObject, false);
    Helper_UI::SetActive(blindImage, true);
    Helper_UI::Write(buttonText, Localized("ui_dailymission_btn_progress"));
}
