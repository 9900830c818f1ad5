#include "engine/world/Routine.h"

#include <algorithm>
#include <array>
#include <new>
#include <string>
#include <unordered_map>
#include <vector>

#include <sanitizer/asan_interface.h>

#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Log.h"
#include "engine/world/Component.h"
#include "engine/world/RoutineFrame.h"
#include "engine/world/RoutineScheduler.h"

namespace engine {

using detail::RoutineWait;

namespace {

struct Waiting {
    explicit Waiting(RoutineFrame* frame, RoutineWait kind = RoutineWait::Frame)
        : frame(frame), life(frame->life), begin(MarkNow(kind)) {}

    RoutineFrame* frame;
    uint32_t life;
    uint32_t begin;  // the kind of wait and, as far as it fits, the frame's number

    static uint32_t MarkNow(RoutineWait kind) {
        return static_cast<uint32_t>(Clock::FrameNumber()) << 3 | static_cast<uint32_t>(kind);
    }

    bool IsAlive() const { return frame->life == life; }
    bool IsDue() const {
        const auto kind = static_cast<RoutineWait>(begin & 7);
        return kind == RoutineWait::Frame ? begin != MarkNow(kind) : frame->IsTimeOver(kind);
    }
};
static_assert(sizeof(Waiting) == 16);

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
    std::vector<Waiting> spare;  // keeps its memory from one phase to the next

    std::vector<RoutineFrame*> freeBlocks;  // by size

    // What a coroutine that has just suspended asks to be resumed in its place. Empty while user code runs.
    RoutineFrame* next = nullptr;

    std::vector<Waiting>& Of(RoutineWait kind) {
        switch (kind) {
            case RoutineWait::FixedStep: return fixedSteps;
            case RoutineWait::EndOfFrame: return endsOfFrame;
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

// What no longer fits into `stoppedLives` of a block: a ring with a word for each 32 lives, from the first that was
// stopped on. A routine that lies further back counts as ended, so that whoever awaits it that late is not lost.
constexpr uint32_t rememberedLives = 1024;
using EarlierLives = std::array<uint32_t, rememberedLives / 32>;

std::unordered_map<const RoutineFrame*, EarlierLives>& EarlierLivesByBlock() {
    static auto* const lives = new std::unordered_map<const RoutineFrame*, EarlierLives>;
    return *lives;
}

uint32_t& WordOf(EarlierLives& ring, uint64_t life) { return ring[(life - 1) % rememberedLives / 32]; }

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
    // What begins to wait meanwhile has its turn in the next phase.
    std::vector<Waiting> current = std::exchange(lists.spare, {});
    current.swap(list);
    size_t kept = 0;
    for (size_t i = 0; i < current.size(); ++i) {
        const Waiting at = current[i];
        if (!at.IsAlive()) continue;
        if (at.IsDue())
            RoutineFrame::Resume(at.frame);
        else
            current[kept++] = at;
    }
    list.insert(list.begin(), current.begin(), current.begin() + static_cast<ptrdiff_t>(kept));
    current.clear();
    lists.spare = std::move(current);
}

}  // namespace

// ---- Memory ----

constexpr size_t cacheLine = 64;
constexpr size_t frameOffset = 16;  // puts the end of the frame at the beginning of a line

void* RoutineFrame::Allocate(size_t size) {
    const size_t lines = (frameOffset + sizeof(RoutineFrame) + size + cacheLine - 1) / cacheLine;
    if (lines > 0xfff) throw std::bad_alloc();
    if (lines >= lists.freeBlocks.size()) lists.freeBlocks.resize(lines + 1);

    RoutineFrame*& free = lists.freeBlocks[lines];
    RoutineFrame* frame = free;
    RoutineFrame fresh;
    if (frame == nullptr) {
        void* const block = ::operator new(lines* cacheLine, std::align_val_t(cacheLine));
        frame = new (static_cast<char*>(block) + frameOffset) RoutineFrame();
    } else {
        free = frame->nextOfOwner;
        fresh.life = frame->life;
        fresh.stoppedLives = frame->stoppedLives;
    }
    fresh.root = frame;
    fresh.blockLines = lines & 0xfff;
    *frame = fresh;
    ASAN_UNPOISON_MEMORY_REGION(frame + 1, lines * cacheLine - frameOffset - sizeof(RoutineFrame));
    return frame + 1;
}

void RoutineFrame::Release(void* memory) {
    RoutineFrame* const frame = static_cast<RoutineFrame*>(memory) - 1;
    RoutineFrame*& free = lists.freeBlocks[frame->blockLines];
    frame->nextOfOwner = free;
    free = frame;
    ASAN_POISON_MEMORY_REGION(memory, frame->blockLines * cacheLine - frameOffset - sizeof(RoutineFrame));
}

// ---- Handles ----

bool RoutineFrame::HasEnded(const RoutineHandle& handle) {
    if (handle.frame == nullptr || IsRunning(handle)) return false;
    const uint64_t livesSince = handle.frame->life - handle.id - 1;
    if (livesSince < 32) return (handle.frame->stoppedLives >> livesSince & 1) == 0;
    const auto earlier = EarlierLivesByBlock().find(handle.frame);
    if (livesSince >= rememberedLives || earlier == EarlierLivesByBlock().end()) return true;
    return (WordOf(earlier->second, handle.id) >> (31 - (handle.id - 1) % 32) & 1) == 0;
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
    above = &onOwner;
    nextOfOwner = onOwner.routines;
    if (nextOfOwner != nullptr) nextOfOwner->linkOfOwner = &nextOfOwner;
    linkOfOwner = &onOwner.routines;
    onOwner.routines = this;

    handle = {this, life};
    RoutineFrame* const last = Last();
    last->ForgetHandle();
    Resume(last);
}

inline void RoutineFrame::BeginToWait() {
    const RoutineWait kind = detail::askedWait.kind;
    if (kind == RoutineWait::Seconds)
        due = Clock::FrameGameTicks() + Clock::TicksOf(detail::askedWait.seconds);
    if (kind == RoutineWait::RealSeconds)
        due = Time::MonotonicTicks() + Clock::TicksOf(detail::askedWait.seconds);
    if (root->isByHand)
        waitByHand = kind;
    else if (kind != RoutineWait::Handle)
        lists.Of(kind).push_back(Waiting(this, kind));
}

bool RoutineFrame::IsTimeOver(RoutineWait kind) const {
    if (kind == RoutineWait::Seconds) return due <= Clock::FrameGameTicks();
    return kind != RoutineWait::RealSeconds || due <= Clock::FrameMonotonicTicks();
}

bool RoutineFrame::Resume(RoutineFrame* frame) {
    RoutineFrame* const root = frame->root;
    root->isRunning = true;
    frame->Coroutine().resume();
    if (lists.next != nullptr) frame = ResumeChain(frame);
    root->isRunning = false;
    if (root->isDone) {
        root->Conclude();
        return false;
    }
    frame->BeginToWait();
    return true;
}

// Goes on with nested routines that begin and end, until one waits. A loop, because coroutines that hand over to
// each other directly would fill the stack.
RoutineFrame* RoutineFrame::ResumeChain(RoutineFrame* frame) {
    RoutineFrame* const root = frame->root;
    while (RoutineFrame* const next = std::exchange(lists.next, nullptr)) {
        if (root->isDone) break;
        if (next == frame->Awaiting()) {  // it has ended
            next->awaited = nullptr;
            frame->Retire(false);
            frame->Coroutine().destroy();
        }
        frame = next;
        frame->Coroutine().resume();
    }
    return frame;
}

void RoutineFrame::Conclude() {
    if (isByHand) return;  // the Routine object destroys it
    if (isStopped) {
        Destroy();
        return;
    }
    const Waiting ended(this);
    Retire(false);
    Destroy();
    for (const Waiting& waiter : TakeWaitersFor(ended)) {
        if (!waiter.IsAlive()) continue;
        if (waiter.frame->root->isByHand)
            waiter.frame->waitByHand = RoutineWait::Frame;
        else
            Resume(waiter.frame);
    }
}

void RoutineFrame::Stop() {
    const Waiting stopped(this);
    isDone = true;
    if (isByHand) return;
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
    stoppedLives = stoppedLives << 1 | (stopped ? 1 : 0);
    if (life % 32 == 0 && (stoppedLives != 0 || EarlierLivesByBlock().contains(this)))
        WordOf(EarlierLivesByBlock()[this], life) = stoppedLives;
    ++life;
    if (linkOfOwner == nullptr) return;
    *linkOfOwner = nextOfOwner;
    if (nextOfOwner != nullptr) nextOfOwner->linkOfOwner = linkOfOwner;
    linkOfOwner = nullptr;
}

void RoutineFrame::Destroy() {
    for (RoutineFrame* frame = Last(); frame != this;) {
        RoutineFrame* const outer = frame->Awaiting();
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
void RoutineFrame::ForgetHandle() {
    std::erase_if(lists.handles, [this](const WaitingForHandle& at) { return at.waiter.frame == this; });
}

// ---- By hand ----

bool RoutineFrame::StepByHand() {
    if (isDone) return false;
    RoutineFrame* const last = Last();
    const bool isHeld = last->waitByHand == RoutineWait::Handle || !last->IsTimeOver(last->waitByHand);
    return isRunning || isHeld || Resume(last);
}

void RoutineFrame::DropByHand() {
    isByHand = false;
    isDone = true;
    Retire(true);
    if (isRunning)
        isStopped = true;
    else
        Destroy();
}

bool Routine::Step() { return frame != nullptr && frame->StepByHand(); }
bool Routine::IsDone() const { return frame == nullptr || frame->IsDone(); }
void Routine::Drop() { std::exchange(frame, nullptr)->DropByHand(); }

// ---- What a coroutine reports when it suspends ----

void RoutineFrame::Await(RoutineFrame* nested) {
    awaited = nested;
    nested->above = this;
    nested->isByHand = false;
    RoutineFrame* last = nested;
    for (RoutineFrame* at = nested; at != nullptr; at = at->awaited) {
        at->root = root;
        last = at;
    }
    last->ForgetHandle();
    lists.next = last;
}

void RoutineFrame::Await(const RoutineHandle& handle) {
    if (root->isDone) return;
    detail::askedWait.kind = handle.frame == nullptr ? RoutineWait::Frame : RoutineWait::Handle;
    if (IsRunning(handle))
        lists.handles.push_back({Waiting(handle.frame), Waiting(this)});
    else if (handle.frame != nullptr)
        root->Stop();
}

void RoutineFrame::End() {
    if (this == root)
        isDone = true;
    else
        lists.next = Awaiting();
}

void RoutineFrame::Fail() {
    std::string where = "routine";
    if (const Component* const owner = root->Owner()) {
        where.append(" on ").append(owner->GetType().name);
        if (const Ref<SceneObject> object = owner->GetObject()) where += " of \"" + object->name + "\"";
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
        count +=
            static_cast<size_t>(std::count_if(list->begin(), list->end(), std::mem_fn(&Waiting::IsAlive)));
    for (const WaitingForHandle& at : lists.handles) count += at.waiter.IsAlive() ? 1 : 0;
    return count;
}

}  // namespace engine
