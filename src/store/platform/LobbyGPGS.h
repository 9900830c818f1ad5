#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WidgetAnimator;
}

// The lobby's badge of the play services, with its buttons. It stays hidden as long as they do nothing.
class LobbyGPGS : public Component {
    DESCRIBED_COMPONENT
public:
    void OnChangedLoginState(bool isLogin);
    void CallAndroidLogin();
    void CallAndroidSignOut();
    void CallShowLeaderBoard();
    void CallShowAchievements();

    // Nothing reads these.
    bool FrameUpdate = false;
    bool IsLoad = false;
    int32_t nFrameCount = 0;

protected:
    void OnEnable() override;

private:
    Ref<SceneObject> _GoogleImage;
    Ref<WidgetAnimator> _GoogleGroup;
    bool aniLoginState = false;
};
