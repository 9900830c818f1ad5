/*
 * Runs coroutines as routines that spread over several frames. Three lists hold what waits;
 * ResumeDue walks one of them per phase and hands what is due to RoutineFrame::Resume, which runs
 * the chain to its next wait and puts the innermost frame back on a list. A suspending coroutine
 * leaves its request in `askedWait` or `lists.next`, to be read before another one runs. The
 * `life` count of a block ties handles and list entries to one routine, and Retire raises it
 * before the coroutine is destroyed, so that old ones no longer match. Routines stepped by hand
 * use no list.
 */
#include "engine/world/Routine.h"

#include <algorithm>
#include <new>
#include <string>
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

// Refers to the innermost frame of a chain, not to its root. The copy of `life` tells whether the
// block still holds the routine that began this wait.
struct Waiting {
    explicit Waiting(RoutineFrame* frame, RoutineWait kind = RoutineWait::Frame)
        : frame(frame), life(frame->life), begin(MarkNow(kind)) {}

    RoutineFrame* frame;
    uint32_t life;
    uint32_t begin;  // the kind of wait and, as far as it fits, the frame's number

    // The shift leaves three bits for the kind: with kind Frame (0), frame 5 gives 40 and frame 6
    // gives 48.
    static uint32_t MarkNow(RoutineWait kind) {
        return static_cast<uint32_t>(Clock::FrameNumber()) << 3 | static_cast<uint32_t>(kind);
    }

    bool IsAlive() const { return frame->life == life; }
    // A plain frame wait is not due in the frame in which it began: 40 against 40 stays, 40
    // against 48 goes. Fixed steps and ends of frame are due whenever their phase comes, as
    // IsTimeOver answers true for them.
    bool IsDue() const {
        const auto kind = static_cast<RoutineWait>(begin & 7);
        return kind == RoutineWait::Frame ? begin != MarkNow(kind) : frame->IsTimeOver(kind);
    }
};
static_assert(sizeof(Waiting) == 16);

struct Lists {
    // In the order in which they began to wait. Entries of stopped routines stay until they are met.
    std::vector<Waiting> frames;
    std::vector<Waiting> fixedSteps;
    std::vector<Waiting> endsOfFrame;
    std::vector<Waiting> spare;  // keeps its memory from one phase to the next

    std::vector<RoutineFrame*> freeBlocks;  // by size

    // What a coroutine that has just suspended asks to be resumed in its place. Empty while user code runs.
    RoutineFrame* next = nullptr;

    // Waits for seconds share the list of plain frame waits, so only the frame phase looks at
    // them.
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

void ResumeDue(std::vector<Waiting>& list) {
    // What begins to wait meanwhile has its turn in the next phase.
    std::vector<Waiting> current = std::exchange(lists.spare, {});
    current.swap(list);
    // Entries that are not due move to the front. `kept` never passes `i`, so nothing unread is
    // overwritten.
    size_t kept = 0;
    for (size_t i = 0; i < current.size(); ++i) {
        const Waiting at = current[i];
        if (!at.IsAlive()) continue;
        if (at.IsDue())
            RoutineFrame::Resume(at.frame);
        else
            current[kept++] = at;
    }
    // What was kept began to wait before anything pushed during the loop, so it goes in front to
    // preserve the order.
    list.insert(list.begin(), current.begin(), current.begin() + static_cast<ptrdiff_t>(kept));
    current.clear();
    lists.spare = std::move(current);
}

}  // namespace

// ---- Memory ----

constexpr size_t cacheLine = 64;
constexpr size_t frameOffset = 16;  // puts the end of the frame at the beginning of a line

void* RoutineFrame::Allocate(size_t size) {
    // Rounds up to whole lines: 200 bytes make 16 + 64 + 200 = 280, which takes 5 lines. The count
    // has to fit the 12 bits of `blockLines`.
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
        // The count carries on when a block is reused. Starting again at 1 would let an old handle
        // match the new routine.
        fresh.life = frame->life;
    }
    // The default `root` of `fresh` points at the local variable, so it must be set before the
    // copy.
    fresh.root = frame;
    fresh.blockLines = lines & 0xfff;
    *frame = fresh;
    ASAN_UNPOISON_MEMORY_REGION(frame + 1, lines * cacheLine - frameOffset - sizeof(RoutineFrame));
    return frame + 1;
}

// The block stays allocated because handles and list entries may still read `life`. Only the
// coroutine's part behind the frame is poisoned.
void RoutineFrame::Release(void* memory) {
    RoutineFrame* const frame = static_cast<RoutineFrame*>(memory) - 1;
    RoutineFrame*& free = lists.freeBlocks[frame->blockLines];
    frame->nextOfOwner = free;
    free = frame;
    ASAN_POISON_MEMORY_REGION(memory, frame->blockLines * cacheLine - frameOffset - sizeof(RoutineFrame));
}

// ---- Handles ----

void RoutineFrame::Stop(const RoutineHandle& handle) {
    if (IsRunning(handle)) handle.frame->Stop();
}

// The null frame makes IsRunning false, while the count keeps the id nonzero and these handles
// distinct.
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
    // The address of whichever pointer leads here, the component's or that of the routine before,
    // so Retire can unlink without a search.
    linkOfOwner = &onOwner.routines;
    onOwner.routines = this;

    handle = {this, life};
    // A routine that was stepped by hand before may already await another, hence the innermost
    // one.
    Resume(Last());
}

inline void RoutineFrame::BeginToWait() {
    const RoutineWait kind = detail::askedWait.kind;
    if (kind == RoutineWait::Seconds)
        due = Clock::FrameGameTicks() + Clock::TicksOf(detail::askedWait.seconds);
    if (kind == RoutineWait::RealSeconds)
        due = Time::MonotonicTicks() + Clock::TicksOf(detail::askedWait.seconds);
    if (root->isByHand)
        waitByHand = kind;
    else
        lists.Of(kind).push_back(Waiting(this, kind));
}

bool RoutineFrame::IsTimeOver(RoutineWait kind) const {
    if (kind == RoutineWait::Seconds) return due <= Clock::FrameGameTicks();
    return kind != RoutineWait::RealSeconds || due <= Clock::FrameMonotonicTicks();
}

bool RoutineFrame::Resume(RoutineFrame* frame) {
    // Read first, because ResumeChain may destroy `frame`; the root lasts at least until Conclude.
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
        // `next` has been taken out by now, so a stopped chain leaves nothing behind for another
        // one to pick up.
        if (root->isDone) break;
        // When A awaits B, `next` is first B, which runs. When B ends, `next` is A: B is destroyed
        // and A goes on within the same step.
        if (next == frame->Awaiting()) {  // it has ended
            next->awaited = nullptr;
            frame->Retire();
            frame->Coroutine().destroy();
        }
        frame = next;
        frame->Coroutine().resume();
    }
    return frame;
}

void RoutineFrame::Conclude() {
    if (isByHand) return;  // the Routine object destroys it
    // One that was stopped during its step has already been retired by Stop.
    if (!isStopped) Retire();
    Destroy();
}

// Retiring comes first, so handles report the end at once. A coroutine on the stack cannot be
// destroyed, so a running one is only marked, and Conclude destroys it after the step.
void RoutineFrame::Stop() {
    isDone = true;
    if (isByHand) return;
    Retire();
    if (isRunning)
        isStopped = true;
    else
        Destroy();
}

// From here on no handle and no list finds it.
void RoutineFrame::Retire() {
    ++life;
    if (linkOfOwner == nullptr) return;
    *linkOfOwner = nextOfOwner;
    if (nextOfOwner != nullptr) nextOfOwner->linkOfOwner = linkOfOwner;
    linkOfOwner = nullptr;
}

// Goes from the innermost outwards. `outer` is read before the frame is destroyed, since its block
// is then free for another routine. The callers have already retired the root.
void RoutineFrame::Destroy() {
    for (RoutineFrame* frame = Last(); frame != this;) {
        RoutineFrame* const outer = frame->Awaiting();
        frame->Retire();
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

// ---- By hand ----

bool RoutineFrame::StepByHand() {
    if (isDone) return false;
    RoutineFrame* const last = Last();
    // A call from within the routine's own step, or before its seconds are over, does nothing and
    // answers true.
    return isRunning || !last->IsTimeOver(last->waitByHand) || Resume(last);
}

void RoutineFrame::DropByHand() {
    // Otherwise Stop would return early and leave the coroutine to nobody.
    isByHand = false;
    Stop();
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
    // `nested` may have been stepped by hand and have a chain of its own, so all of its frames get
    // the new root.
    for (RoutineFrame* at = nested; at != nullptr; at = at->awaited) {
        at->root = root;
        last = at;
    }
    lists.next = last;
}

// Destroys nothing itself: for a nested routine, ResumeChain does that once the coroutine is
// suspended.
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
    // Ends the whole chain. A nested routine still reaches End, which asks for the outer one, but
    // ResumeChain sees `isDone` and does not resume it.
    root->Stop();
}

namespace detail {

void* RoutinePromiseBase::operator new(size_t size) { return RoutineFrame::Allocate(size); }
void RoutinePromiseBase::operator delete(void* memory) { RoutineFrame::Release(memory); }

Routine RoutinePromiseBase::MakeRoutine(std::coroutine_handle<> self) {
    return RoutineFrame::Wrap(RoutineFrame::Of(self));
}
void RoutinePromiseBase::OnException(std::coroutine_handle<> self) { RoutineFrame::Of(self)->Fail(); }

// An empty or ended routine is passed over without suspending. Otherwise the chain takes ownership
// and the Routine object is left empty.
NestedAwaiter RoutinePromiseBase::await_transform(Routine&& nested) const {
    if (nested.IsDone()) return {{true}, nullptr};
    return {{false}, RoutineFrame::Take(nested)};
}

void NestedAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept {
    RoutineFrame::Of(self)->Await(nested);
}
void EndAwaiter::await_suspend(std::coroutine_handle<> self) const noexcept { RoutineFrame::Of(self)->End(); }

}  // namespace detail

// ---- The frame loop's side ----

void RoutineScheduler::ResumeFixedStep() { ResumeDue(lists.fixedSteps); }
void RoutineScheduler::ResumeFrame() { ResumeDue(lists.frames); }
void RoutineScheduler::ResumeEndOfFrame() { ResumeDue(lists.endsOfFrame); }

// Each Stop unlinks the first routine, which is what brings the loop to its end.
void RoutineScheduler::EndRoutinesOf(Component& component) {
    while (component.routines != nullptr) component.routines->Stop();
}

// Works on a copy, because stopping runs destructors that may change the lists. They may also end
// other routines, hence the check before each stop.
void RoutineScheduler::EndAll() {
    std::vector<Waiting> all;
    for (const auto* list : {&lists.frames, &lists.fixedSteps, &lists.endsOfFrame})
        all.insert(all.end(), list->begin(), list->end());
    for (const Waiting& at : all)
        if (at.IsAlive()) at.frame->root->Stop();
}

size_t RoutineScheduler::WaitingCount() {
    size_t count = 0;
    for (const auto* list : {&lists.frames, &lists.fixedSteps, &lists.endsOfFrame})
        count +=
            static_cast<size_t>(std::count_if(list->begin(), list->end(), std::mem_fn(&Waiting::IsAlive)));
    return count;
}

}  // namespace engine
