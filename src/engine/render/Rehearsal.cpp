#include "engine/render/Rehearsal.h"

#include <utility>

#include "engine/platform/Log.h"
#include "engine/render/ScreenPainter.h"

namespace engine {

Rehearsal::Rehearsal(std::function<void()> enter, std::function<void()> leave,
                     std::chrono::milliseconds patience)
    : patience(patience), thread([=, this] { Run(enter, leave); }) {}

Rehearsal::~Rehearsal() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    hasChanged.notify_one();
    thread.join();
}

void Rehearsal::Add(Piece piece) {
    {
        const std::lock_guard lock(mutex);
        pieces.push_back(std::move(piece));
    }
    hasChanged.notify_one();
}

void Rehearsal::Run(const std::function<void()>& enter, const std::function<void()>& leave) {
    enter();
    std::unique_lock lock(mutex);
    while (true) {
        hasChanged.wait(lock, [this] { return isEnding || tried.size() < pieces.size(); });
        if (isEnding) break;
        const Piece piece = pieces[tried.size()];
        lock.unlock();
        try {
            // A driver may change a program as it first draws with it, and would not find again what it builds for the
            // next piece: each gets programs of its own.
            ScreenPainter painter;
            piece(painter);
        } catch (const std::exception&) {
            // The window's painter meets the same and says it; the log belongs to its thread.
        }
        lock.lock();
        tried.push_back(Clock::now());
    }
    lock.unlock();
    leave();
}

bool Rehearsal::PerformNext(ScreenPainter& painter) {
    Piece piece;
    {
        const std::lock_guard lock(mutex);
        if (performed == tried.size() || Clock::now() < tried[performed] + patience) return false;
        piece = std::exchange(pieces[performed++], nullptr);
    }
    Log::Guarded("a rehearsal of the drawing", [&] { piece(painter); });
    return true;
}

}  // namespace engine
