#pragma once

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"
#include "presentation/sound/UISoundType.h"

// A place of the interface, such as a hero's card, that tells everybody of its touches. Listeners tell the
// places apart by the first argument.
class TouchSlotUI : public Component,
                    public PointerClickHandler,
                    public PointerDownHandler,
                    public PointerUpHandler {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<Ref<TouchSlotUI>, const PointerEvent&> eventClick;
    inline static StaticEvent<Ref<TouchSlotUI>, const PointerEvent&> eventPointerDown;
    inline static StaticEvent<Ref<TouchSlotUI>, const PointerEvent&> eventPointerUP;

    UISoundType soundType = UISoundType::None;  // of a click

    void OnPointerClick(const PointerEvent& data) override;
    void OnPointerDown(const PointerEvent& data) override;
    void OnPointerUp(const PointerEvent& data) override;
};
