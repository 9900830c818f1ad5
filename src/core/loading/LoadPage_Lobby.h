#pragma once

#include "core/loading/LoadPage_Normal.h"

class FadeCamera;

// The page on the way into the lobby. For a new player it stays until the story that begins there covers the
// screen, so that the lobby is not seen before.
class LoadPage_Lobby : public LoadPage_Normal {
    DESCRIBED_COMPONENT
public:
    bool OpenLoadPage() override;

    Ref<FadeCamera> _fadeCamera;
    float _fadeOutDuration = 1;

protected:
    Routine OnProcess_Close() override;

private:
    static void TellLobbyOfStory();
    Routine WaitForStoryIntro();
    Routine FadeOut();
};
