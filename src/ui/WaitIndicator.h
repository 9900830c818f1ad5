#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Shows the player that the game waits for the network, once that takes long enough. Part of UIMgr.
class WaitIndicator : public Component {
    DESCRIBED_COMPONENT
public:
    void Begin(float delay);  // a second call shows it at once
    void End();
    void ShowNow();  // if a wait has begun
    void ShowFor(float seconds);

private:
    void Create();
    void Show(bool on);
    Routine StartNetworkDelay(float seconds);
    Routine StartLoadingDelay(float seconds);

    Ref<SceneObject> _loadingUIObj;
    RoutineHandle _network_delay;  // until the next End, also after its own
};
