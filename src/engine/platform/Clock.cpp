#include "engine/platform/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/Time.h"

namespace engine {

namespace {

constexpr int64_t second = Time::ticksPerSecond;
constexpr int64_t ticksFromYear1To1970 = 621'355'968'000'000'000;

using Ticks = std::chrono::duration<int64_t, std::ratio<1, second>>;

int64_t MachineMonotonic() {
    return std::chrono::duration_cast<Ticks>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

int64_t MachineWithSleep() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return now.tv_sec * second + now.tv_nsec / 100;
}

int64_t MachineUtc() {
    const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
    return ticksFromYear1To1970 + std::chrono::duration_cast<Ticks>(since1970).count();
}

int64_t MachineAheadOfUtc() {
    const time_t now = std::time(nullptr);
    tm local{};
    localtime_r(&now, &local);
    return local.tm_gmtoff * second;
}

struct ClockState {
    int64_t start = MachineMonotonic();
    int64_t frameBegin = start;
    int64_t game = 0;
    int64_t gameDelta = 0;
    int64_t unscaled = 0;
    int64_t unscaledDelta = 0;
    int64_t fixed = 0;  // game time of the latest fixed step
    bool inFixedStep = false;

    float scale = 1;
    Holdable pauses;
    int64_t fixedStep = second / 25;
    int64_t maximumStep = second;

    bool byHand = false;
    int64_t monotonic = 0;
    int64_t slept = 0;
    int64_t utc = 0;
    int64_t aheadOfUtc = 0;
};

ClockState& Now() {
    static ClockState state;
    return state;
}

float Seconds(int64_t ticks) { return static_cast<float>(static_cast<double>(ticks) / second); }

}  // namespace

void Clock::BeginFrame() { BeginFrame(Now().byHand ? 0 : MachineMonotonic() - Now().frameBegin); }

void Clock::BeginFrame(int64_t realTicks) {
    ClockState& now = Now();
    realTicks = std::max<int64_t>(realTicks, 0);
    if (now.byHand) {
        Advance(realTicks);
        realTicks = now.monotonic - now.frameBegin;
    }
    now.frameBegin = Time::MonotonicTicks();
    ++frameNumber;
    now.unscaledDelta = realTicks;
    now.unscaled += realTicks;
    now.gameDelta =
        std::min<int64_t>(std::llround(static_cast<double>(realTicks) * Time::GetScale()), now.maximumStep);
    now.game += now.gameDelta;
}

void Clock::BeginFrameAnew() { Now().frameBegin = Time::MonotonicTicks(); }

bool Clock::BeginFixedStep() {
    ClockState& now = Now();
    if (now.fixed + now.fixedStep > now.game) return false;
    now.fixed += now.fixedStep;
    now.inFixedStep = true;
    return true;
}

void Clock::EndFixedStep() { Now().inFixedStep = false; }

void Clock::DriveByHand() {
    ClockState& now = Now();
    if (now.byHand) return;
    now.monotonic = now.frameBegin;
    now.slept = MachineWithSleep() - MachineMonotonic();
    now.utc = MachineUtc();
    now.aheadOfUtc = MachineAheadOfUtc();
    now.byHand = true;
}

void Clock::Advance(int64_t ticks) {
    DriveByHand();
    Now().monotonic += std::max<int64_t>(ticks, 0);
    Now().utc += std::max<int64_t>(ticks, 0);
}

void Clock::Sleep(int64_t ticks) {
    DriveByHand();
    Now().slept += ticks;
    Now().utc += ticks;
}

void Clock::SetDevice(int64_t localTicks, int64_t ticksAheadOfUtc) {
    DriveByHand();
    Now().utc = localTicks - ticksAheadOfUtc;
    Now().aheadOfUtc = ticksAheadOfUtc;
}

void Clock::Reset() {
    Now() = ClockState();
    frameNumber = 0;
}

int64_t Clock::FrameGameTicks() { return Now().game; }
int64_t Clock::FrameMonotonicTicks() { return Now().frameBegin; }
float Clock::PartOfNextStep() { return Seconds(Now().game - Now().fixed) / Seconds(Now().fixedStep); }

int64_t Clock::TicksWithSleep() { return Now().byHand ? Now().monotonic + Now().slept : MachineWithSleep(); }

int64_t Clock::TicksOf(float seconds) {
    constexpr float longest = 1e10f;  // some 300 years
    return std::llround(static_cast<double>(std::clamp(seconds, -longest, longest)) * second);
}

float Time::DeltaTime() { return Seconds(Now().inFixedStep ? Now().fixedStep : Now().gameDelta); }
float Time::SinceStart() { return Seconds(Now().inFixedStep ? Now().fixed : Now().game); }
float Time::UnscaledDeltaTime() { return Seconds(Now().unscaledDelta); }
float Time::UnscaledSinceStart() { return Seconds(Now().unscaled); }
float Time::RealSinceStart() { return Seconds(MonotonicTicks() - Now().start); }
int64_t Time::FrameCount() { return Clock::FrameNumber(); }
float Time::FixedStep() { return Seconds(Now().fixedStep); }

float Time::GetScale() { return Now().pauses.IsHeld() ? 0 : Now().scale; }
void Time::SetScale(float scale) { Now().scale = scale > 0 ? scale : 0; }
Hold Time::Pause() { return Now().pauses.Take(); }

void Time::SetFixedStep(float seconds) { Now().fixedStep = std::max(Clock::TicksOf(seconds), second / 1000); }
void Time::SetMaximumStep(float seconds) {
    Now().maximumStep = std::max<int64_t>(Clock::TicksOf(seconds), 0);
}

int64_t Time::DeviceTicks() {
    return Now().byHand ? Now().utc + Now().aheadOfUtc : MachineUtc() + MachineAheadOfUtc();
}
int64_t Time::DeviceTicksUtc() { return Now().byHand ? Now().utc : MachineUtc(); }
int64_t Time::MonotonicTicks() { return Now().byHand ? Now().monotonic : MachineMonotonic(); }

}  // namespace engine
