#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class ScreenPainter;

// A driver gets ready for each way of drawing when something is first drawn so, which can hold the game up for a
// tenth of a second or more. So everything is drawn before it is needed, where nobody sees it: first in a thread with
// a graphics context of its own, because drivers keep what they have built, then, one piece a frame, in the window's.
class Rehearsal {
public:
    using Piece = std::function<void(ScreenPainter&)>;  // touches no scene object

    // The thread calls `enter` first, which selects its context, and `leave` at the end. Drivers put away what they
    // have built a little later: a piece is due in the window `patience` after the thread performed it.
    Rehearsal(std::function<void()> enter, std::function<void()> leave,
              std::chrono::milliseconds patience = std::chrono::milliseconds(300));
    ~Rehearsal();

    void Add(Piece piece);
    // Once a frame, with the window's own painter. False when no piece is due.
    bool PerformNext(ScreenPainter& painter);

private:
    using Clock = std::chrono::steady_clock;

    void Run(const std::function<void()>& enter, const std::function<void()>& leave);

    const std::chrono::milliseconds patience;
    std::mutex mutex;
    std::condition_variable hasChanged;
    std::vector<Piece> pieces;
    std::vector<Clock::time_point> tried;  // when the thread had performed them
    size_t performed = 0;                  // in the window
    bool isEnding = false;
    std::thread thread;
};

}  // namespace engine
