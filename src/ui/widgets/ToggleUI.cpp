/*
 * Hands a click with the toggle's number to the registered callback or, without one, raises the
 * tutorial event, and then plays the sound. The on state and the interactive state are kept in the
 * engine's toggle, while the texts and the picture are set separately by the caller.
 */
#include "ui/widgets/ToggleUI.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "presentation/sound/SoundMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ToggleUI, Component, FIELDS(toggle, LockImage, selectTextObj, disableTextObj, soundType))
DESCRIBE_COMPONENT(ToggleImageUI, ToggleUI, FIELDS(ChangeImage, selectImage, disselectImage))

void ToggleUI::OnPointerClick(const PointerEvent&) {
    if (_notifyToggle)
        _notifyToggle(_toggleIndex);
    else
        eventTutorialToggle.Raise();
    SoundMgr::Instance()->PlayUISound(soundType);
}

void ToggleUI::SetLockImage(bool isLocked) {
    Helper_UI::SetActive(LockImage, isLocked);
    // Unlocking also makes the toggle interactive again, even if SetInteractive had turned that
    // off before.
    SetInteractive(!isLocked);
}

bool ToggleUI::IsInteractive() const { return Helper_UI::IsInteractive(toggle, false); }

void ToggleUI::SetInteractive(bool on) { Helper_UI::SetInteractive(toggle, on); }

void ToggleUI::SetToggleOn(bool on) { Helper_UI::SetToggleOn(toggle, on); }

bool ToggleUI::IsOn() const { return Helper_UI::IsToggleOn(toggle, false); }

void ToggleUI::SetActiveToggleText(bool isSelected) {
    Helper_UI::SetActive(selectTextObj, isSelected);
    Helper_UI::SetActive(disableTextObj, !isSelected);
}

void ToggleImageUI::SetActiveToggleImage(bool isSelected) {
    const Ref<Sprite> sprite = isSelected ? selectImage : disselectImage;
    // Without a picture for the new state the present one stays.
    if (ChangeImage && sprite) ChangeImage->SetSprite(sprite);
}
