#include <benchmark/benchmark.h>

#include "Field.h"
#include "engine/space/Quality.h"

namespace {

enum Extra { Nothing = 0, Scenery = 1, ShadowMap = 2, PostEffects = 4 };

// 30 figures, 50 effects and 100 numbers at 1280 x 720; reading the picture back is part of the time.
void DrawBattle(benchmark::State& state, int extras) {
    Field field(extras & Scenery);
    field.AddBattle(50);
    Field::AddNumbers(100);
    if (extras & PostEffects) field.AddPostEffects();
    Quality::SetShadows(extras & ShadowMap ? ShadowMode::HardAndSoft : ShadowMode::None);
    Window::TakePicture();  // builds the shaders
    for (auto _ : state) benchmark::DoNotOptimize(Window::TakePicture());
}
void Measured(benchmark::internal::Benchmark* run) {
    run->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
}
BENCHMARK_CAPTURE(DrawBattle, WithoutField, ShadowMap)->Apply(Measured);
BENCHMARK_CAPTURE(DrawBattle, FieldWithBlots, Scenery)->Apply(Measured);
BENCHMARK_CAPTURE(DrawBattle, Field, Scenery | ShadowMap)->Apply(Measured);
BENCHMARK_CAPTURE(DrawBattle, FieldWithPostEffects, Scenery | ShadowMap | PostEffects)->Apply(Measured);

void FiftyEffectsWithoutAScreen(benchmark::State& state) {
    Field field(false);
    for (int i = 0; i < 50; ++i) Field::Place("effect_affect:burn_01", {});
    for (auto _ : state) Testing::RunFrame();
}
BENCHMARK(FiftyEffectsWithoutAScreen)->Unit(benchmark::kMicrosecond);

}  // namespace
