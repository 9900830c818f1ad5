#pragma once

#include <functional>
#include <variant>

#include "BattleRun.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

// Leads the prepared player past every window of the game: those of the login, of the lobby and of a battle.
// What happens at each is up to whoever walks the tour. A new window needs a stop here.
class WindowTour : public BattleRun {
protected:
    struct Stop {
        std::string Name() const;
        bool IsOpen() const;

        std::variant<WindowType, SubWindowType> type;
        std::function<void()> prepare;  // hands the window what it is to show
    };
    using Visit = std::function<void(const Stop&)>;

    // `visit` finds the window closed, and leaves it so.
    void Walk(const Visit& visit);
    void Open(const Stop& stop);  // ends with the frame in which it is on show
    void Close(const Stop& stop);

private:
    void WalkLogin();
    void WalkLobby();
    void WalkItems();
    void WalkHero();
    void WalkMissions();
    void WalkVictory();
    void WalkDefeat();

    void At(const Stop& stop);
    void AtOpened(const Stop& stop);  // one that the game opens by itself, and needs open to go on
    void Within(const Stop& parent, std::initializer_list<Stop> stops);

    Visit visit;
};
