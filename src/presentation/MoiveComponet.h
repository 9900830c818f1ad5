#pragma once

#include <string>

#include "core/Game.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/Component.h"

namespace engine {
class MoviePlayer;
}

// Stands on the object that shows a movie for MovieMgr; a tap anywhere skips the movie.
class MoiveComponet : public Component, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void Play(const std::string& path);  // the movie itself is the one that its player names
    void Play();
    void Resize();
    void OnPointerClick(const PointerEvent& event) override;

    Ref<MoviePlayer> MovieCtrl;
};
