#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Hold.h"
#include "engine/world/StaticEvent.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

// Stops the clock of the battle, and lets it go on.
class BattlePauseButton : public Component {
    DESCRIBED_COMPONENT
public:
    // True: it was paused. Game time stands still already.
    inline static StaticEvent<bool> eventChangePause;

    void TogglePause() { SetPause(!_isPause); }
    void SetPause(bool is_pause);
    void SetVisible_PlayStateObject(bool visible);
    void SetVisible_PauseStateObject(bool visible);
    void SetPauseImage(bool is_pause);

    std::vector<Ref<SceneObject>> playStateObjList, pauseStateObjList;
    Ref<Image> buttonImage;
    Ref<SceneObject> surrenderButton;  // not for a beginner, whom it would lead nowhere
    Ref<Sprite> pauseSprite, playSprite;

protected:
    void OnUpdate() override;

private:
    bool _isPause = false;
    Hold _pause;
};
