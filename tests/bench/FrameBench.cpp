// The whole game in a real window of 1280 x 720 on High: how long each frame holds up the next one. Needs a display
// and a quiet machine:
//     export GLIBC_TUNABLES=glibc.malloc.hugetlb=1    as ./play does
//     xvfb-run -s "-screen 0 1280x768x24" build/release/benchmarks --benchmark_filter=InWindow
// Times are in milliseconds. With the variable FRAMES set to a file, every frame goes there: what is played, real time,
// the processor's time over all threads and in the main thread, and when the frame began.
#include <algorithm>
#include <chrono>
#include <ctime>
#include <fstream>

#include <benchmark/benchmark.h>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/Engine.h"
#include "engine/Window.h"
#include "engine/space/Quality.h"
#include "play/WindowTour.h"

namespace {

constexpr double allowedInAll = 1000.0 / 60;
constexpr double allowedOnce = 33;

struct FrameTime {
    double real = 0;
    double processor = 0;   // over all threads
    double mainThread = 0;  // its part of that
    double begin = 0;

    static FrameTime Now() {
        const auto read = [](clockid_t clock) {
            timespec time;
            clock_gettime(clock, &time);
            return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
        };
        return {read(CLOCK_MONOTONIC), read(CLOCK_PROCESS_CPUTIME_ID), read(CLOCK_THREAD_CPUTIME_ID)};
    }
};

std::vector<FrameTime> frames;  // since whoever measures emptied it

[[maybe_unused]] const bool isTimed = [] {
    static FrameTime begin;
    Engine::OnPhase(
        Phase::Input, [] { begin = FrameTime::Now(); }, -1000);
    return Engine::OnPhase(
        Phase::SceneLoads,
        [] {
            const FrameTime end = FrameTime::Now();
            frames.push_back({end.real - begin.real, end.processor - begin.processor,
                              end.mainThread - begin.mainThread, begin.real});
        },
        1000);
}();

bool OpenWindow(benchmark::State& state) {
    if (!Window::IsOpen()) Window::Open("Frames");
    if (Window::IsVisible()) return true;
    state.SkipWithError("there is no display");
    return false;
}

void Keep(const std::string& name) {
    static std::ofstream file(getenv("FRAMES") != nullptr ? getenv("FRAMES") : "/dev/null");
    for (const FrameTime& frame : frames)
        file << std::fixed << name << '\t' << frame.real << '\t' << frame.processor << '\t'
             << frame.mainThread << '\t' << frame.begin << '\n';
    file << std::flush;
}

// From the first sector to the last, without the loading.
struct TimedBattle : BattleRun {
    void Measure(int32_t map) {
        Log::SetOutput(false);
        Enter();
        OpenAllMaps();
        BattleDataMgr::Instance()->nextSeed = 1;
        Begin(map);
        Quality::SetTargetFrameRate(1000);  // as fast as it can
        frames.clear();
        UntilMapIsOver();
        Play("run 3");
    }
    void TestBody() override {}
};

void BattleInWindow(benchmark::State& state) {
    if (!OpenWindow(state)) return;
    for (auto _ : state) {
        TimedBattle().Measure(static_cast<int32_t>(state.range(0)));
        Keep("battle " + std::to_string(state.range(0)));
        const auto count = static_cast<double>(frames.size());
        FrameTime sum;
        for (const FrameTime& frame : frames) {
            sum.real += frame.real;
            sum.processor += frame.processor;
        }
        std::ranges::sort(frames, {}, &FrameTime::real);
        state.SetIterationTime(sum.real / count / 1e3);
        state.counters["processor"] = sum.processor / count;
        state.counters["99 of 100 within"] = frames[frames.size() * 99 / 100].real;
        state.counters["worst"] = frames.back().real;
        const bool isGood =
            frames[frames.size() * 99 / 100].real < allowedInAll && frames.back().real < allowedOnce;
        state.SetLabel(isGood ? "holds 60 a second" : "TOO SLOW");
    }
}
BENCHMARK(BattleInWindow)->Arg(1)->Arg(3)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// The longest frame of each window's first second.
struct DrawnTour : WindowTour {
    std::map<std::string, double> Measure() {
        Log::SetOutput(false);
        std::map<std::string, double> worst;
        Walk([&](const Stop& stop) {
            Quality::SetTargetFrameRate(1000);
            Keep("before " + stop.Name());
            frames.clear();
            Open(stop);
            Play("run 1");
            Keep(stop.Name());
            worst[stop.Name()] = std::ranges::max_element(frames, {}, &FrameTime::real)->real;
            frames.clear();
            Close(stop);
        });
        return worst;
    }
    void TestBody() override {}
};

void FirstOpeningInWindow(benchmark::State& state) {
    if (!OpenWindow(state)) return;
    for (auto _ : state) {
        std::string slow;
        double longest = 0;
        for (const auto& [name, time] : DrawnTour().Measure()) {
            state.counters[name] = time;
            longest = std::max(longest, time);
            if (time >= allowedOnce) slow += " " + name;
        }
        state.SetIterationTime(longest / 1e3);
        state.SetLabel(slow.empty() ? "none holds the game up" : "TOO SLOW:" + slow);
    }
}
BENCHMARK(FirstOpeningInWindow)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
