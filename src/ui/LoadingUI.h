#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class CanvasGroup;
}

// The indicator that shows while the game waits for the network. UIMgr shows and hides it. It keeps the player from
// pressing anything at once, but is seen only after a moment: the screen would blink at every request.
class LoadingUI : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    Ref<CanvasGroup> _look;
    float _seconds = 0;
};
