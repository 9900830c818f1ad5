/*
 * Passes play and resize calls to the movie player, if there is one, and turns a tap into an
 * unload through MovieMgr, which also ends the wait there.
 */
#include "presentation/MoiveComponet.h"

#include "engine/ui/MoviePlayer.h"
#include "presentation/MovieMgr.h"

DESCRIBE_COMPONENT(MoiveComponet, Component, FIELDS(MovieCtrl))

void MoiveComponet::Play(const std::string&) {
    try {
        Play();
        Resize();
    } catch (const std::exception& error) {
        // The error stops here, so MovieMgr::LoadAndShowMovie carries on and still reports
        // success.
        Log::Error(std::string("MovieComponet::Error Msg :") + error.what());
    }
}

void MoiveComponet::Play() {
    Log::DebugInfo("MovieComponet::State : Play");
    if (MovieCtrl) MovieCtrl->Play();
}

void MoiveComponet::Resize() {
    Log::DebugInfo("MovieComponet::State : Resize");
    if (MovieCtrl) MovieCtrl->Resize();
}

void MoiveComponet::OnPointerClick(const PointerEvent&) {
    Log::DebugInfo("MovieComponet::OnPointerClick");
    MovieMgr::Instance()->UnloadMovieComponent();
}
