#pragma once

#include <string>

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"
#include "presentation/sound/UISoundType.h"

namespace engine {
class Button;
class Slider;
}  // namespace engine

// What a touch of a button can do by itself.

class ClickSound : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void OnPointerClick(const PointerEvent&) override { Play(); }
    void Play();  // also for the events of an animation

    UISoundType soundType = UISoundType::None;
};

// Leads back to the lobby; only from there.
class CloseAllWindowButton : public Component {
    DESCRIBED_COMPONENT
public:
    void CloseAllWindow();

protected:
    void OnEnable() override;

private:
    Ref<Button> _lobbyBtn;
};

class OpenURLButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnPress();  // shows the page in the browser

    std::string URL;
};

// Moves a slider to an end or to its middle.
class SliderToggle : public Component, public PointerDownHandler {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(ToggleAction, int32_t, Min = 0, Max, Center)

    void OnPointerDown(const PointerEvent& event) override;

private:
    Ref<Slider> targetSlider;
    ToggleAction actionType{};
};
