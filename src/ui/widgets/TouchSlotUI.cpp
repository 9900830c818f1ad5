/*
 * Raises a static event for each click, press and release with this slot as first argument; for a
 * click the sound follows the event.
 */
#include "ui/widgets/TouchSlotUI.h"

#include "presentation/sound/SoundMgr.h"

DESCRIBE_COMPONENT(TouchSlotUI, Component, FIELDS(soundType))

void TouchSlotUI::OnPointerClick(const PointerEvent& data) {
    eventClick.Raise(Ref<TouchSlotUI>(this), data);
    SoundMgr::Instance()->PlayUISound(soundType);
}

void TouchSlotUI::OnPointerDown(const PointerEvent& data) {
    eventPointerDown.Raise(Ref<TouchSlotUI>(this), data);
}

void TouchSlotUI::OnPointerUp(const PointerEvent& data) {
    eventPointerUP.Raise(Ref<TouchSlotUI>(this), data);
}
