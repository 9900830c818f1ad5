#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// The restart scene: releases all managers and loads the first scene again.
class RestartApp : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnStart() override;

private:
    Routine Restart();
};
