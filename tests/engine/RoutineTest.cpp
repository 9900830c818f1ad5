/*
 * Checks the life of routines: when they start, in which order their waits end, how they nest, and
 * what stops them. Routines append words to the global `trace`, and Frame() clears it, runs one
 * frame and returns what that frame wrote, so expected strings show both order and timing. Most
 * tests start routines on the fixture's actor and let the scheduler resume them; the last group
 * calls Step() itself. The word "never" marks code that must not be reached, and the fixture's
 * destructor looks for it.
 */
#include "engine/world/Routine.h"

#include <malloc.h>

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/world/Component.h"
#include "engine/world/RoutineScheduler.h"

using namespace engine;

namespace {

std::string trace;  // what the routines of a test did, in order

// Writes first and waits afterwards, so the last text is followed by one more wait: Note("x")
// writes at its start but ends a frame later. With `times` 0 it ends without waiting.
Routine Note(std::string text, int times = 1) {
    for (int i = 0; i < times; ++i) {
        trace += text;
        co_await NextFrame();
    }
}

// Writes `text` after each wait that `wait` makes.
template <class Wait> Routine NoteAfter(Wait wait, std::string text, int times = 1) {
    for (int i = 0; i < times; ++i) {
        // The wait is made anew on each round, so a time in seconds counts from the moment that
        // round begins.
        co_await wait();
        trace += text;
    }
}

Routine Throw(std::string text) {
    // Waiting first puts the throw into a later step, outside the StartRoutine call.
    co_await NextFrame();
    throw std::runtime_error(text);
}

class Actor : public Component {
    DESCRIBED_COMPONENT
public:
    // Marks when the memory is given up, which can be later than DestroyNow while a routine still
    // holds the component.
    ~Actor() override { trace += "~"; }

    RoutineHandle handle;

    Routine StopItself() {
        // Reads "running " only if the handle was stored before the first step began.
        trace += handle.IsRunning() ? "running " : "not yet known ";
        // Stopping from inside does not cut the step short. It runs on to the next co_await, and
        // the routine awaited there must not begin.
        handle.Stop();
        trace += handle.IsRunning() ? "running " : "stopped ";
        co_await Note("never ");
        trace += "never ";
    }
    Routine HideItself() {
        GetObject()->SetActive(false);
        // Switching the object on again does not bring back the routine that the line above ended.
        GetObject()->SetActive(true);
        trace += "hidden ";
        co_await NextFrame();
        trace += "never ";
    }
    Routine DestroyItself() {
        co_await NextFrame();
        DestroyNow(GetObject());
        // Still part of the step that destroyed the object, so the component has to stay in memory
        // until this step is over.
        trace += "destroyed ";
        co_await NextFrame();
        trace += "never ";
    }
    // Runs on another component and outlives its own.
    Routine Outlive() {
        for (int i = 0; i < 3; ++i) {
            // Reads a member in each round, which works after the component's destruction because
            // the running routine keeps it in memory.
            trace += text;
            co_await NextFrame();
        }
    }
    std::string text = "a field ";
};
DESCRIBE_COMPONENT(Actor, Component, FIELDS())

struct Plain : SharedSelf<Plain> {
    ~Plain() { trace += "~Plain "; }
    // As a member of a shared object that is no component, this routine must itself keep the
    // object alive to read `text` after the wait.
    Routine Wait() {
        co_await NextFrame();
        trace += text;
    }
    std::string text = "plain ";
};

struct RoutineTest : testing::Test {
    // The trace is global and outlives a test. Clearing it here also removes what was written
    // while the former test's world was taken down, after its destructor body.
    RoutineTest() { trace.clear(); }
    // Sees just what was written since the last Frame(), which clears the trace. Earlier frames
    // are covered where a test compares the result of Frame().
    ~RoutineTest() override { EXPECT_EQ(trace.find("never"), std::string::npos) << trace; }

    std::string Frame(float seconds = Testing::frameSeconds) {
        trace.clear();
        Testing::RunFrame(seconds);
        return trace;
    }
    static Ref<Actor> MakeActor(const char* name = "actor") {
        return SceneObject::Create(name)->AddComponent<Actor>();
    }

    // Declared before `actor` because members are built in this order: the world has to stand
    // before an object is created in it.
    TestWorld world;
    Ref<Actor> actor = MakeActor();
};

}  // namespace

TEST_F(RoutineTest, TheFirstStepRunsInTheStartCallWithTheHandleStored) {
    Routine routine = actor->StopItself();
    // Calling the function only makes the routine; its body waits for StartRoutine or Step.
    EXPECT_EQ(trace, "");
    actor->StartRoutine(actor->handle, std::move(routine));
    EXPECT_EQ(trace, "running stopped ");
    // A handle that was given out stays set after the routine ends; IsRunning() tells the
    // difference.
    EXPECT_TRUE(actor->handle);
    EXPECT_EQ(Frame(), "");
}

TEST_F(RoutineTest, WaitsEndInTheOrderInWhichTheyBegan) {
    const auto seconds = [] { return WaitSeconds(0.05f); };
    const auto realSeconds = [] { return WaitRealSeconds(0.05f); };
    // A negative time still waits for the next frame: "none " appears in the first Frame(), not
    // during the start.
    const auto none = [] { return WaitSeconds(-1); };
    actor->StartRoutine(NoteAfter(seconds, "seconds "));
    actor->StartRoutine(NoteAfter(NextFrame, "frame ", 3));
    actor->StartRoutine(NoteAfter(none, "none "));
    actor->StartRoutine(NoteAfter(EndOfFrame, "end ", 3));
    actor->StartRoutine(NoteAfter(NextFixedStep, "fixed ", 2));
    actor->StartRoutine(NoteAfter(realSeconds, "real "));

    EXPECT_EQ(Frame(), "frame none end ");
    EXPECT_EQ(Frame(), "fixed frame end ");
    // The two timed waits began at the start, the third frame wait only in the frame before. So
    // "seconds " and "real " come ahead of "frame ", although the frame routine was started before
    // the real one.
    EXPECT_EQ(Frame(), "seconds real frame end ");
    EXPECT_EQ(Frame(), "fixed ");
    EXPECT_EQ(RoutineScheduler::WaitingCount(), 0u);
}

TEST_F(RoutineTest, AtTimeScaleZeroOnlyWaitsForSecondsStand) {
    Time::SetScale(0);
    actor->StartRoutine(NoteAfter([] { return WaitSeconds(0.01f); }, "seconds "));
    // Zero seconds need no game time to pass, so this wait ends even at scale zero.
    actor->StartRoutine(NoteAfter([] { return WaitSeconds(0); }, "none "));
    actor->StartRoutine(NoteAfter([] { return WaitRealSeconds(0.01f); }, "real "));
    actor->StartRoutine(NoteAfter(NextFrame, "frame "));
    actor->StartRoutine(NoteAfter(EndOfFrame, "end "));
    actor->StartRoutine(NoteAfter(NextFixedStep, "fixed "));
    // One real second passes but no game time. Fixed steps therefore do not come either, and
    // "fixed " is missing here.
    EXPECT_EQ(Frame(1), "none real frame end ");
    Time::SetScale(1);
    EXPECT_EQ(Frame(0.04f), "fixed seconds ");
}

TEST_F(RoutineTest, ManyFixedStepsOfOneFrameResumeOnceEach) {
    actor->StartRoutine(NoteAfter(NextFixedStep, "a", 9));
    actor->StartRoutine(NoteAfter(NextFixedStep, "b", 9));
    // The frame holds three fixed steps. A wait that begins in one step ends in the next, so each
    // routine writes three times and not nine.
    EXPECT_EQ(Frame(0.12f), "ababab");
}

TEST_F(RoutineTest, ANestedRoutineLetsItsParentGoOnInTheSameFrame) {
    actor->StartRoutine([]() -> Routine {
        co_await Note("1 ", 2);
        co_await Note("", 0);
        co_await Note("2 ");
        trace += "end ";
    }());
    EXPECT_EQ(trace, "1 ");
    EXPECT_EQ(Frame(), "1 ");
    // In this one frame the first Note ends, the one with no rounds passes without a wait, and the
    // third writes. "end " needs a further frame because Note waits after its text.
    EXPECT_EQ(Frame(), "2 ");
    EXPECT_EQ(Frame(), "end ");
}

TEST_F(RoutineTest, DeepNestingNeedsNoStack) {
    struct Deep {
        static Routine Dig(int depth) {
            if (depth > 0)
                co_await Dig(depth - 1);
            else
                co_await NextFrame();
        }
        static Routine Loop(int times) {
            for (int i = 0; i < times; ++i) co_await Dig(0);
        }
        static Routine Empty() { co_return; }
        static Routine Spin(int times) {
            // Each awaited routine is over at once. If its end resumed the parent through an
            // ordinary call, the stack would grow with each round.
            for (int i = 0; i < times; ++i) co_await Empty();
            trace += "spun ";
        }
    };
    actor->StartRoutine(Deep::Spin(100'000));
    const RoutineHandle deep = actor->StartRoutine(Deep::Dig(100'000));
    EXPECT_EQ(trace, "spun ");
    EXPECT_TRUE(deep.IsRunning());
    // The innermost wait ends here, and all 100,001 nested routines must finish in this single
    // frame.
    Frame();
    EXPECT_FALSE(deep.IsRunning());
    // Stopping takes down the whole chain, which must not recurse once per level either.
    actor->StartRoutine(Deep::Dig(100'000)).Stop();
}

TEST_F(RoutineTest, RoutinesThatAreOverLeaveNoMemoryBehind) {
    const auto bytesAfter = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            for (int i = 0; i < 1000; ++i) actor->StartRoutine(Note("")).Stop();
            Frame();
        }
        return mallinfo2().uordblks;
    };
    // The first five frames let lists and pools grow to their working size. The 200,000 routines
    // started and stopped after that must not raise the number of allocated bytes.
    const size_t warm = bytesAfter(5);
    EXPECT_LE(bytesAfter(200), warm);
}

TEST_F(RoutineTest, AThrowIsLoggedAndEndsWhoeverAwaitsIt) {
    LogRecorder log;
    actor->StartRoutine(Throw("a text long enough to live on the heap"));
    actor->StartRoutine([]() -> Routine {
        // The parent has no handler, so the throw ends it at this co_await.
        co_await Throw("nested");
        trace += "never";
    }());
    actor->StartRoutine(Note("other ", 2));
    // A throw ends its own chain alone; the third routine of the same component goes on.
    EXPECT_EQ(Frame(), "other ");
    EXPECT_TRUE(log.Contains("routine on Actor of \"actor\": a text long enough to live on the heap"));
    EXPECT_TRUE(log.Contains("nested"));
    // Ends the last wait of Note, without which one routine would still be counted below.
    Frame();
    EXPECT_EQ(RoutineScheduler::WaitingCount(), 0u);
}

TEST_F(RoutineTest, DeactivationEndsRoutinesForGood) {
    const Ref<SceneObject> parent = SceneObject::Create("parent");
    actor->GetObject()->SetParent(parent);
    const RoutineHandle handle = actor->StartRoutine(NoteAfter(NextFrame, "never"));
    actor->StartRoutine(NoteAfter(EndOfFrame, "never"));
    // Switching off a parent counts like switching off the object itself, whichever phase a
    // routine waits for.
    parent->SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    parent->SetActive(true);
    EXPECT_FALSE(handle.IsRunning());

    actor->StartRoutine(Note("disabled ", 2));
    // Disabling the component is weaker than deactivating its object: its routines go on.
    actor->SetEnabled(false);
    EXPECT_EQ(Frame(), "disabled ");
}

TEST_F(RoutineTest, ARoutineFinishesTheStepThatEndsItsObject) {
    actor->StartRoutine(actor->handle, actor->HideItself());
    EXPECT_EQ(trace, "hidden ");
    EXPECT_FALSE(actor->handle.IsRunning());

    actor->StartRoutine(actor->DestroyItself());
    // The step writes "destroyed " after DestroyNow, and the component's memory goes once that
    // step is over.
    EXPECT_EQ(Frame(), "destroyed ~");
    EXPECT_FALSE(actor);
    EXPECT_EQ(Frame(), "");
}

TEST_F(RoutineTest, AnInactiveObjectStartsNothing) {
    LogRecorder log;
    actor->GetObject()->SetActive(false);
    actor->StartRoutine(actor->handle, Note("never"));
    EXPECT_EQ(log.Count(LogLevel::Warning), 1u);
    // The refused start still fills the handle, with one that is not running, and the routine's
    // body is not entered.
    EXPECT_TRUE(actor->handle);
    EXPECT_FALSE(actor->handle.IsRunning());
}

TEST_F(RoutineTest, KeepsTheObjectWhoseOperationItIs) {
    const Ref<Actor> other = MakeActor();
    // The component that starts a routine decides how long it runs. The component whose member it
    // is merely stays in memory for it.
    other->StartRoutine(actor->Outlive());
    DestroyNow(actor->GetObject());
    EXPECT_EQ(Frame(), "a field ");
    EXPECT_EQ(Frame(), "a field ");
    // The third frame ends the loop, and with the routine goes the last hold on the destroyed
    // actor.
    EXPECT_EQ(Frame(), "~");

    // The temporary pointer is gone at the end of this statement, leaving the routine as the
    // holder of the object.
    other->StartRoutine(MakeShared<Plain>()->Wait());
    EXPECT_EQ(Frame(), "plain ~Plain ");
    other->StartRoutine(MakeShared<Plain>()->Wait()).Stop();
    // Stop releases the object at once, so the second "~Plain " comes without another frame.
    EXPECT_EQ(trace, "plain ~Plain ~Plain ");
}

TEST_F(RoutineTest, HandlesStayHarmlessAndDifferent) {
    const RoutineHandle first = actor->StartRoutine(Note("1 "));
    const RoutineHandle copy = first;
    first.Stop();
    const RoutineHandle second = actor->StartRoutine(Note("2 "));  // in the same memory
    EXPECT_EQ(first, copy);
    EXPECT_NE(first, second);
    // Old handles must not reach a new routine, even when it took over the memory of the old one.
    copy.Stop();
    actor->StopRoutine(first);
    actor->StopRoutine(nullptr);
    EXPECT_TRUE(second.IsRunning());
    actor->StopAllRoutines();
    EXPECT_FALSE(second.IsRunning());
}

TEST_F(RoutineTest, ARoutineMayStopOthersThatAreDueInTheSamePhase) {
    std::vector<RoutineHandle> handles(3);
    // The list comes in as a pointer, so each routine sees the handles that StartRoutine stores
    // after the earlier ones have begun.
    const auto stopTheOthers = [](std::vector<RoutineHandle>* handles, size_t own) -> Routine {
        co_await NextFrame();
        for (size_t i = 0; i < handles->size(); ++i)
            if (i != own) (*handles)[i].Stop();
        trace += std::to_string(own);
        co_await NextFrame();
        trace += "on";
    };
    for (size_t i = 0; i < handles.size(); ++i) actor->StartRoutine(handles[i], stopTheOthers(&handles, i));
    // All three waits are due in this frame. The first to resume stops the other two, which must
    // then be skipped although their turn had come.
    EXPECT_EQ(Frame(), "0");
    EXPECT_EQ(Frame(), "on");
}

// ---- Stepped by hand ----

TEST_F(RoutineTest, ByHandItRunsFromWaitToWaitThroughNestedOnes) {
    Routine routine = []() -> Routine {
        co_await Note("1 ", 2);
        co_await EndOfFrame();
        trace += "2 ";
    }();
    EXPECT_EQ(trace, "");
    // No frame runs between these calls: Step() passes frame waits at once. The first two steps
    // write "1 ", the third reaches the EndOfFrame wait, and the fourth writes "2 " and returns
    // false because the routine is over.
    EXPECT_TRUE(routine.Step());
    EXPECT_TRUE(routine.Step());
    EXPECT_EQ(trace, "1 1 ");
    EXPECT_TRUE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_EQ(trace, "1 1 2 ");
    EXPECT_TRUE(routine.IsDone());
    EXPECT_FALSE(routine.Step());
}

TEST_F(RoutineTest, ByHandItHoldsWhileSecondsAreNotOver) {
    Routine routine = NoteAfter([] { return WaitSeconds(0.03f); }, "seconds ");
    for (int i = 0; i < 6; ++i) {
        trace += std::to_string(i) + " ";
        if (!routine.Step()) break;
        // Time has to move for the wait to end. It begins in round 0, still holds in round 1 and
        // is over in round 2; the limit of six rounds keeps a wait that does not end from hanging
        // the test.
        Testing::RunFrame();
    }
    EXPECT_EQ(trace, "0 1 2 seconds ");
}

TEST_F(RoutineTest, HalfDoneByHandItCanBeStartedOrAwaited) {
    Routine kept = Note("kept ", 3);
    kept.Step();
    // The routine is passed as a parameter because parameters move into the coroutine's own
    // memory. A capture would vanish with the temporary lambda at the end of this statement.
    actor->StartRoutine([](Routine routine) -> Routine {
        co_await std::move(routine);
        trace += "end ";
    }(std::move(kept)));
    // The start goes on from the wait where Step() left off, so the second "kept " is written at
    // once.
    EXPECT_EQ(trace, "kept kept ");
    EXPECT_EQ(Frame(), "kept ");
    EXPECT_EQ(Frame(), "end ");
    EXPECT_TRUE(kept.IsDone());
}

TEST_F(RoutineTest, ByHandAThrowIsLoggedAndEndsIt) {
    LogRecorder log;
    Routine routine = []() -> Routine {
        co_await Throw("by hand");
        trace += "never";
    }();
    EXPECT_TRUE(routine.Step());
    // The exception is logged and does not leave Step(). With no component running it, the message
    // begins with plain "routine:".
    EXPECT_FALSE(routine.Step());
    EXPECT_TRUE(routine.IsDone());
    EXPECT_TRUE(log.Contains("routine: by hand"));
}

TEST_F(RoutineTest, ByHandItMayBeDroppedByItsOwnStep) {
    struct Holder : SharedSelf<Holder> {
        Routine kept;
        Routine Run() {
            // Replaces the very routine that is executing this line. Its memory must last until
            // the step returns, and it then counts as ended.
            kept = Routine();
            trace += "dropped ";
            co_await NextFrame();
            trace += "never";
        }
    };
    const Shared<Holder> holder = MakeShared<Holder>();
    holder->kept = holder->Run();
    EXPECT_FALSE(holder->kept.Step());
    EXPECT_EQ(trace, "dropped ");
}
