// Every window opened for the first time, with 300 pieces in the inventory: the processor time from the request until
// two frames after it is on show and has its answers, without drawing and without the servers' share. The time is that
// of the worst window, which the label names; each has its own as a counter, in milliseconds.
#include <ctime>
#include <map>

#include <benchmark/benchmark.h>

#include "data/ProgramItemScript.h"
#include "engine/platform/Device.h"
#include "game/Holdings.h"
#include "play/WindowTour.h"

namespace {

constexpr size_t pieceCount = 300;
constexpr double allowedMilliseconds = 33;

double ThreadMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

class TimedTour : WindowTour {
public:
    std::map<std::string, double> Measure() {
        Log::SetOutput(false);
        FillInventory();
        std::map<std::string, double> times;
        Walk([&](const Stop& stop) {
            const double start = ThreadMilliseconds();
            Open(stop);
            UntilAnswered();
            Play("run 2 frames");
            times[stop.Name()] = ThreadMilliseconds() - start;
            Close(stop);
        });
        return times;
    }

private:
    // With more of the kinds that he has.
    void FillInventory() {
        Player& owner = rules.AccountOf(Device::GetId());
        owner.state.invenequipcount = 2 * pieceCount;  // a full one lets no battle begin
        for (size_t i = 0; owner.state.itemlist->size() < pieceCount; ++i)
            Holdings(owner, rules).AddEquipment(*tables.FindItem(owner.state.itemlist->at(i)->itemid), 10);
    }

    void TestBody() override {}
};

void OpenWindow(benchmark::State& state) {
    for (auto _ : state) {
        const std::map<std::string, double> times = TimedTour().Measure();
        for (const auto& [name, time] : times) state.counters[name] = time;
        const auto& [name, time] =
            *std::ranges::max_element(times, {}, [](const auto& each) { return each.second; });
        state.SetIterationTime(time / 1e3);
        state.SetLabel("worst: " + name + (time < allowedMilliseconds ? "" : ", TOO SLOW"));
    }
}
BENCHMARK(OpenWindow)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
