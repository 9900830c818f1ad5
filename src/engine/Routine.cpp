#include "engine/Routine.h"

#include <algorithm>
#include <new>
#include <string>
#include <vector>

#include <sanitizer/asan_interface.h>

#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Log.h"
#include "engine/RoutineFrame.h"
#include "engine/RoutineScheduler.h"
#include "engine/Time.h"

namespace engine {

using detail::RoutineWait;

namespace {

struct Waiting {
    RoutineFrame* frame;
    uint32_t life;

    bool IsAlive() const { return frame->life == life; }
};

struct WaitingForHandle {
    Waiting target;
    Waiting waiter;
};

struct Lists {
    // In the order in which they began to wait. Entries of stopped routines stay until they are met.
    std::vector<Waiting> frames;
    std::vector<Waiting> fixedSteps;
    std::vector<Waiting> endsOfFrame;
    std::vector<WaitingForHandle> handles;

    std::vector<RoutineFrame*> freeBlocks;  // by size

    // What a coroutine that has just suspended asks to be resumed in its place. Empty while user code runs.
    RoutineFrame* next = nullptr;

    std::vector<Waiting>& Of(RoutineWait::Kind kind) {
        switch (kind) {
        case RoutineWait::Kind::FixedStep: return fixedSteps;
        case RoutineWait::Kind::EndOfFrame: return endsOfFrame;
        default: return frames;
        }
    }
};

// Never destroyed: routines may still wait when the program ends.
union Everlasting {
    constexpr Everlasting() : lists() {}
    ~Everlasting() {}
    Lists lists;
};
constinit Everlasting everlasting;
constexpr Lists& lists = everlasting.lists;

constexpr size_t blockStep = 64;

std::vector<Waiting> TakeWaitersFor(const Waiting& target) {
    std::vector<Waiting> waiters;
    if (lists.handles.empty()) return waiters;
    std::erase_if(lists.handles, [&](const WaitingForHandle& at) {
        const bool isMeant = at.target.frame == target.frame && at.target.life == target.life;
        if (isMeant) waiters.push_back(at.waiter);
        return isMeant;
    });
    return waiters;
}

void ResumeDue(std::vector<Waiting>& list) {
    // What begins to wait meanwhile joins the end of the list and has its turn in the next phase.
    const size_t count = list.size();
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        const Waiting at = list[i];
        if (!at.IsAlive()) continue;
        if (at.frame->IsDue())
            RoutineFrame::Resume(at.frame);
        else
            list[kept++] = at;
    }
    list.erase(list.begin() + static_cast<ptrdiff_t>(kept), list.begin() + static_cast<ptrdiff_t>(count));
}

}  // namespace

// ---- Memory ----

void* RoutineFrame::Allocate(size_t size) {
    const size_t index = (size + blockStep - 1) / blockStep;
    if (index >= lists.freeBlocks.size()) lists.freeBlocks.resize(index + 1);

    RoutineFrame*& free = lists.freeBlocks[index];
    RoutineFrame* frame = free;
    if (frame == nullptr) {
        frame = new (::operator new(sizeof(RoutineFrame) + index * blockStep)) RoutineFrame();
        frame->blockSize = static_cast<uint32_t>(index * blockStep);
    } else {
        free = frame->nextFree;
        ASAN_UNPOISON_MEMORY_REGION(frame + 1, frame->blockSize);
        RoutineFrame fresh;
        fresh.root = frame;
        fresh.life = frame->life;
        fresh.stoppedLives = frame->stoppedLives;
        fresh.blockSize = frame->blockSize;
        *frame = fresh;
    }
    return frame + 1;
}

void RoutineFrame::Release(void* memory) {
    RoutineFrame* const frame = static_cast<RoutineFrame*>(memory) - 1;
    RoutineFrame*& free = lists.freeBlocks[frame->blockSize / blockStep];
    frame->nextFree = free;
    free = frame;
    ASAN_POISON_MEMORY_REGION(memory, frame->blockSize);
}

// ---- Handles ----

bool RoutineFrame::HasEnded(const RoutineHandle& handle) {
    if (handle.frame == nullptr || IsRunning(handle)) return false;
    const uint64_t livesSince = handle.frame->life - handle.id - 1;
    return livesSince >= 32 || (handle.frame->stoppedLives >> livesSince & 1) == 0;
}

void RoutineFrame::Stop(const RoutineHandle& handle) {
    if (IsRunning(handle)) handle.frame->Stop();
}

RoutineHandle RoutineFrame::MakeRefusedHandle() {
    static uint64_t count = 0;
    return {nullptr, ++count};
}

bool RoutineHandle::IsRunning() const { return RoutineFrame::IsRunning(*this); }
void RoutineHandle::Stop() const { RoutineFrame::Stop(*this); }

// ---- The life of a root ----

void RoutineFrame::Start(Component& onOwner, RoutineHandle& handle) {
    isByHand = false;
    owner = &onOwner;
    nextOfOwner = onOwner.routines;
    if (nextOfOwner != nullptr) nextOfOwner->linkOfOwner = &nextOfOwner;
    linkOfOwner = &onOwner.routines;
    onOwner.routines = this;

    handle = {this, life};
    RoutineFrame* const last = Last();
    last->GoOnAtOnce();
    Resume(last);
}

bool RoutineFrame::Resume(RoutineFrame* frame) {
    RoutineFrame* const root = frame->root;
    root->isRunning = true;
    while (true) {
        frame->Coroutine().resume();
        RoutineFrame* const next = std::exchange(lists.next, nullptr);
        if (next == nullptr || root->isStopped || root->isDone) break;
        if (next == frame->awaiting) {  // it has ended
            next->awaited = nullptr;
            frame->Retire(false);
            frame->Coroutine().destroy();
        }
        frame = next;
    }
    root->isRunning = false;
    if (!root->isDone && !root->isStopped) return true;

    if (root->isByHand) {
        root->isDone = true;
        return false;
    }
    if (root->isStopped) {
        root->Destroy();
        return false;
    }
    const Waiting ended{root, root->life};
    root->Retire(false);
    root->Destroy();
    for (const Waiting& waiter : TakeWaitersFor(ended)) {
        if (!waiter.IsAlive()) continue;
        waiter.frame->wait = RoutineWait::Kind::Frame;
        if (!waiter.frame->root->isByHand) Resume(waiter.frame);
    }
    return false;
}

void RoutineFrame::Stop() {
    const Waiting stopped{this, life};
    if (isByHand) {
        isDone = true;
        return;
    }
    Retire(true);
    if (isRunning)
        isStopped = true;
    else
        Destroy();
    for (const Waiting& waiter : TakeWaitersFor(stopped))
        if (waiter.IsAlive()) waiter.frame->root->Stop();
}

// From here on no handle and no list finds it.
void RoutineFrame::Retire(bool stopped) {
    ++life;
    stoppedLives = stoppedLives << 1 | static_cast<uint32_t>(stopped);
    if (linkOfOwner == nullptr) return;
    *linkOfOwner = nextOfOwner;
    if (nextOfOwner != nullptr) nextOfOwner->linkOfOwner = linkOfOwner;
    linkOfOwner = nullptr;
}

void RoutineFrame::Destroy() {
    for (RoutineFrame* frame = Last(); frame != this;) {
        RoutineFrame* const outer = frame->awaiting;
        frame->Retire(true);
        frame->Coroutine().destroy();
        frame = outer;
    }
    Coroutine().destroy();
}

RoutineFrame* RoutineFrame::Last() {
    RoutineFrame* last = this;
    while (last->awaited != nullptr) last = last->awaited;
    return last;
}

// A routine that was stepped by hand may be started or awaited in the middle of a wait, which then is over.
void RoutineFrame::GoOnAtOnce() {
    if (wait != RoutineWait::Kind::Handle) return;
    std::erase_if(lists.handles, [this](const WaitingForHandle& at) { return at.waiter.frame == this; });
}

// ---- By hand ----

bool RoutineFrame::StepByHand() {
    if (isDone) return false;
    RoutineFrame* const last = Last();
    const bool waitsForTime = last->wait == RoutineWait::Kind::Seconds || last->wait == RoutineWait::Kind::RealSeconds;
    if (isRunning || last->wait == RoutineWait::Kind::Handle || (waitsForTime && !last->IsDue())) return true;
    return Resume(last);
}

void RoutineFrame::DropByHand() {
    isByHand = false;
    Retire(true);
    if (isRunning)
        isStopped = true;
    else
        Destroy();
}

bool Routine::Step() { return frame != nullptr && frame->StepByHand(); }
bool Routine::IsDone() const { return frame == nullptr || frame->isDone; }
void Routine::Drop() { std::exchange(frame, nullptr)->DropByHand(); }

// ---- What a coroutine reports when it suspends ----

void RoutineFrame::WaitFor(RoutineWait asked) {
    if (root->isStopped) return;
    wait = asked.kind;
    if (wait == RoutineWait::Kind::Seconds && asked.seconds > 0) {
        due = Clock::FrameGameTicks() + Clock::TicksOf(asked.seconds);
    } else if (wait == RoutineWait::Kind::RealSeconds && asked.seconds > 0) {
        due = Time::MonotonicTicks() + Clock::TicksOf(asked.seconds);
    } else if (&lists.Of(wait) == &lists.frames) {
        wait = RoutineWait::Kind::Frame;
        due = Time::FrameCount() + 1;
    }
    if (!root->isByHand) lists.Of(wait).push_back({this, life});
}

bool RoutineFrame::IsDue() const {
    switch (wait) {
    case RoutineWait::Kind::Frame: return due <= Time::FrameCount();
    case RoutineWait::Kind::Seconds: return due <= Clock::FrameGameTicks();
    case RoutineWait::Kind::RealSeconds: return due <= Clock::FrameMonotonicTicks();
    default: return true;
    }
}

void RoutineFrame::Await(RoutineFrame* nested) {
    awaited = nested;
    nested->awaiting = this;
    nested->isByHand = false;
    RoutineFrame* last = nested;
    for (RoutineFrame* at = nested; at != nullptr; at = at->awaited) {
        at->root = root;
        last = at;
    }
    last->GoOnAtOnce();
    lists.next = last;
}

void RoutineFrame::Await(const RoutineHandle& handle) {
    if (root->isStopped) return;
    if (handle.frame == nullptr) {
        WaitFor(NextFrame());
    } else if (IsRunning(handle)) {
        wait = RoutineWait::Kind::Handle;
        lists.handles.push_back({{handle.frame, handle.frame->life}, {this, life}});
    } else {
        root->Stop();
    }
}

void RoutineFrame::End() {
    if (this == root)
        isDone = true;
    else
        lists.next = awaiting;
}

void RoutineFrame::Fail() {
    std::string where = "routine";
    if (root->owner != nullptr) {
        where.append(" on ").append(root->owner->GetType().name);
        if (const Ref<SceneObject> object = root->owner->GetObject()) where += " of \"" + object->name + "\"";
    }
    Log::CurrentException(where);
    root->Stop();
}

namespace detail {

void* RoutinePromiseBase::operator new(size_t size) { return RoutineFrame::Allocate(size); }
void RoutinePromiseBase::operator delete(void* memory) { RoutineFrame::Release(memory); }

Routine RoutinePromiseBase::MakeRoutine(std::coroutine_handle<> self) {
    return RoutineFrame::Wrap(RoutineFrame::Of(self));
}
void RoutinePromiseBase::OnException(std::coroutine_handle<> self) { RoutineFrame::Of(self)->Fail(); }

NestedAwaiter RoutinePromiseBase::await_transform(Routine&& nested) const {
    if (nested.IsDone()) return {{true}, nullptr};
    return {{false}, RoutineFrame::Take(nested)};
}

HandleAwaiter RoutinePromiseBase::await_transform(const RoutineHandle& handle) const {
    return {{RoutineFrame::HasEnded(handle)}, handle};
}

void WaitAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept {
    RoutineFrame::Of(self)->WaitFor(wait);
}
void NestedAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept {
    RoutineFrame::Of(self)->Await(nested);
}
void HandleAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept {
    RoutineFrame::Of(self)->Await(handle);
}
void EndAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept { RoutineFrame::Of(self)->End(); }

}  // namespace detail

// ---- The frame loop's side ----

void RoutineScheduler::ResumeFixedStep() { ResumeDue(lists.fixedSteps); }
void RoutineScheduler::ResumeFrame() { ResumeDue(lists.frames); }
void RoutineScheduler::ResumeEndOfFrame() { ResumeDue(lists.endsOfFrame); }

void RoutineScheduler::EndRoutinesOf(Component& component) {
    while (component.routines != nullptr) component.routines->Stop();
}

void RoutineScheduler::EndAll() {
    std::vector<Waiting> all;
    for (const auto* list : {&lists.frames, &lists.fixedSteps, &lists.endsOfFrame})
        all.insert(all.end(), list->begin(), list->end());
    for (const WaitingForHandle& at : lists.handles) all.push_back(at.waiter);
    for (const Waiting& at : all)
        if (at.IsAlive()) at.frame->root->Stop();
}

size_t RoutineScheduler::WaitingCount() {
    size_t count = 0;
    for (const auto* list : {&lists.frames, &lists.fixedSteps, &lists.endsOfFrame})
        count += static_cast<size_t>(std::count_if(list->begin(), list->end(), std::mem_fn(&Waiting::IsAlive)));
    for (const WaitingForHandle& at : lists.handles) count += at.waiter.IsAlive() ? 1 : 0;
    return count;
}

}  // namespace engine
