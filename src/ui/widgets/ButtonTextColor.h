#pragma once

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Text;
class Toggle;
}  // namespace engine

// The colour of a label that follows a button, a toggle, or a cover over them.
class ButtonTextColor : public Component {
    DESCRIBED_COMPONENT
public:
    void SetText(bool _is_default);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    Ref<Button> button;
    Ref<Toggle> toggle;
    Ref<SceneObject> blindImage;  // lies over a button that cannot be used
    Color defaultColor = Color::white;
    Color interactableColor = Color::white;  // of what cannot be used
    Ref<Text> _text;
    // As they were last seen.
    bool _interactable = false;
    bool _activeSelf = false;
    bool _toggleOn = false;
};
