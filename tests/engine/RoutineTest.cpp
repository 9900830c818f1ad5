#include "engine/Routine.h"

#include <string>

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Log.h"

using namespace engine;

namespace {

Routine Count(int* value, int times) {
    for (int i = 0; i < times; ++i) {
        ++*value;
        co_await NextFrame();
    }
}

Routine Nest(int* value) {
    co_await Count(value, 2);
    co_await Count(value, 0);
    *value += 10;
}

struct Plain : SharedSelf<Plain> {
    explicit Plain(int* life) : life(life) { ++*life; }
    ~Plain() { --*life; }
    int* life;
    Routine Wait() {
        co_await NextFrame();
        *life += 100;
    }
};

Routine Throw(std::string text) {
    co_await NextFrame();
    throw std::runtime_error(text);
}

}  // namespace

TEST(RoutineByHand, RunsNothingBeforeTheFirstStepAndStepsThroughNestedOnes) {
    int value = 0;
    Routine routine = Nest(&value);
    EXPECT_EQ(value, 0);
    EXPECT_TRUE(routine.Step());
    EXPECT_EQ(value, 1);
    EXPECT_TRUE(routine.Step());
    EXPECT_EQ(value, 2);
    EXPECT_FALSE(routine.Step());
    EXPECT_EQ(value, 12);
    EXPECT_TRUE(routine.IsDone());
    EXPECT_FALSE(routine.Step());
}

TEST(RoutineByHand, KeepsAPlainObjectAlive) {
    int life = 0;
    Routine routine = MakeShared<Plain>(&life)->Wait();
    EXPECT_TRUE(routine.Step());
    EXPECT_EQ(life, 1);
    EXPECT_FALSE(routine.Step());
    routine = Routine();
    EXPECT_EQ(life, 100);
}

TEST(RoutineByHand, AThrowIsLoggedAndEndsTheWholeChain) {
    LogRecorder log;
    int value = 0;
    Routine routine = [](int* value) -> Routine {
        co_await Throw("a text long enough to live on the heap");
        ++*value;
    }(&value);
    EXPECT_TRUE(routine.Step());
    EXPECT_FALSE(routine.Step());
    EXPECT_TRUE(routine.IsDone());
    EXPECT_EQ(value, 0);
    EXPECT_TRUE(log.Contains("a text long enough to live on the heap"));
}
