#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "lobby/LobbyTypes.h"

// Base of every window: shows and hides it, and gives it the back key while it is open. Windows stand in
// scenes of their own; the window manager loads them, moves them under its canvas and opens and closes them.
// Everybody else asks UIMgr.
class WindowUI : public Component {
    DESCRIBED_COMPONENT
public:
    bool isVisible() const { return _isVisible; }

    // These two leave the lists and events of the window manager alone.
    void OpenWindow();
    void CloseWindowUI();

    virtual void CloseWindow() {}
    // The lobby's view behind the window; None leaves it as it is.
    virtual LobbyViewType GetLobbyViewType() const { return LobbyViewType::Default_Window; }

protected:
    // Subscribes until the window closes, whatever happens to its parents; belongs into OnProcess_Open.
    template <class AnyEvent> void ListenWhileOpen(AnyEvent& event, typename AnyEvent::Listener listener) {
        _listening.Add(event, std::move(listener));
    }

    // Once, before the window manager knows the window.
    virtual void InitWindow() = 0;
    virtual Routine OnProcess_Open() = 0;
    // Only its first step runs: the window is hidden right after it.
    virtual Routine OnProcess_Close() = 0;
    // The back key, while no window or box opened later.
    virtual void OnEscapeProcess() = 0;

private:
    Routine OpenProcess();

    bool _isVisible = false;
    Listening _listening;
};
