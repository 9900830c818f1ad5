#include "engine/Time.h"
#include "engine/platform/Clock.h"

#include <vector>

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr int64_t second = Time::ticksPerSecond;
constexpr int64_t step = second / 25;

struct ClockTest : testing::Test {
    ClockTest() {
        Clock::Reset();
        Clock::DriveByHand();
    }
    ~ClockTest() override { Clock::Reset(); }

    static int FixedSteps() {
        int count = 0;
        while (Clock::BeginFixedStep()) {
            ++count;
            Clock::EndFixedStep();
        }
        return count;
    }
};

}  // namespace

TEST_F(ClockTest, ASecondHoldsTwentyFiveFixedSteps) {
    Clock::BeginFrame(second);
    EXPECT_EQ(FixedSteps(), 25);

    // Uneven frames lose and gain none either.
    int count = 0;
    for (int i = 0; i < 600; ++i) {
        Clock::BeginFrame(second / 60 + (i % 3 == 0 ? 2 : -1) * 1000 + (i % 3 == 0 ? 2 : 0));
        count += FixedSteps();
    }
    EXPECT_EQ(count, 250);
}

TEST_F(ClockTest, AFixedStepReadsItsOwnTime) {
    Clock::BeginFrame(3 * step + 1000);
    std::vector<float> times;
    while (Clock::BeginFixedStep()) {
        EXPECT_EQ(Time::DeltaTime(), 0.04f);
        times.push_back(Time::SinceStart());
        Clock::EndFixedStep();
    }
    EXPECT_EQ(times, (std::vector<float>{0.04f, 0.08f, 0.12f}));
    EXPECT_EQ(Time::SinceStart(), 0.1201f);
}

TEST_F(ClockTest, ALongFrameCountsAsOneSecondAndOwesNothing) {
    Clock::BeginFrame(7 * second);
    EXPECT_EQ(Time::DeltaTime(), 1.0f);
    EXPECT_EQ(Time::UnscaledDeltaTime(), 7.0f);
    EXPECT_EQ(Time::RealSinceStart(), 7.0f);
    EXPECT_EQ(FixedSteps(), 25);

    Clock::BeginFrame(step);
    EXPECT_EQ(Time::DeltaTime(), 0.04f);
    EXPECT_EQ(FixedSteps(), 1);
}

TEST_F(ClockTest, WhatNobodyCouldSeeIsPartOfNoFrame) {
    Clock::BeginFrame(step);
    Clock::Advance(3600 * second);
    Clock::BeginFrameAnew();
    Clock::BeginFrame(step);
    EXPECT_EQ(Time::UnscaledDeltaTime(), 0.04f);
}

TEST_F(ClockTest, AtScaleZeroOnlyGameTimeStands) {
    Time::SetScale(-1);
    EXPECT_EQ(Time::GetScale(), 0.0f);
    Clock::BeginFrame(step);
    EXPECT_EQ(Time::DeltaTime(), 0.0f);
    EXPECT_EQ(FixedSteps(), 0);
    EXPECT_EQ(Time::UnscaledSinceStart(), 0.04f);
    EXPECT_EQ(Time::FrameCount(), 1);
}

TEST_F(ClockTest, WhatTheClocksAdvanceWithinAFrameIsPartOfTheNext) {
    Clock::SetDevice(500 * second, 9 * 3600 * second);
    Clock::BeginFrame(step);
    Clock::Advance(2 * step);
    EXPECT_EQ(Time::RealSinceStart(), 0.12f);
    EXPECT_EQ(Time::UnscaledSinceStart(), 0.04f);
    Clock::BeginFrame(step);
    EXPECT_EQ(Time::DeltaTime(), 0.12f);
    EXPECT_EQ(Time::DeviceTicks(), 500 * second + 4 * step);
    EXPECT_EQ(Time::DeviceTicksUtc(), Time::DeviceTicks() - 9 * 3600 * second);
}
