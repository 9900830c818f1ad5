#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
}

// Makes buttons of a screen say that what they lead to does not exist yet.
class ButtonRemover : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickButton();

protected:
    void OnStart() override;

private:
    void Redirect(const Ref<Button>& button);

    bool _bAutoCoolectAndDisable = false;  // all buttons below, but for these:
    std::vector<Ref<Button>> _exceptAutoDisable;
    std::vector<std::string> _exceptAutoDisableByName;  // parts of names
    std::vector<Ref<SceneObject>> _disabledButtons;     // all buttons below each
};
