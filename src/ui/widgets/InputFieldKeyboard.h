#pragma once

#include <string>

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

// Opens the keyboard for a text field as soon as a finger touches it.
class InputFieldKeyboard : public Component, public PointerDownHandler {
    DESCRIBED_COMPONENT
public:
    void OnPointerDown(const PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    std::string LocalKeyPlaceHold;  // the text key of what an empty field says
    Ref<Text> _placeHold;
    Ref<InputField> _InputField;
};
