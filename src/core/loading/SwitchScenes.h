#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// On a button: loads one of the scenes that ship with the program at once. It is off in that scene itself.
class SwitchScenes : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t sceneNum = 0;

    void Press();  // bound to the button

protected:
    void OnStart() override;
};
