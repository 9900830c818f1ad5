#include <benchmark/benchmark.h>

#include "engine/Testing.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/SceneObject.h"

using namespace engine;

namespace {

// A canvas with a column of rows, each of them a picture with two texts.
struct List {
    TestWorld world;
    Ref<Canvas> canvas;
    Ref<SceneObject> content;

    explicit List(int rows) {
        const Ref<SceneObject> sheet = SceneObject::CreateRectangle("Sheet");
        canvas = sheet->AddComponent<Canvas>();
        content = SceneObject::CreateRectangle("Content", sheet);
        content->AddComponent<ColumnLayout>();
        for (int i = 0; i < rows; ++i) AddRow(i);
    }

    void AddRow(int number) {
        const Ref<SceneObject> row = SceneObject::CreateRectangle("Row", content);
        row->AddComponent<Image>();
        for (const char* label : {"Item ", "Price "})
            SceneObject::CreateRectangle("Label", row)
                ->AddComponent<Text>()
                ->SetText(label + std::to_string(number));
    }
};

void StillScreen(benchmark::State& state) {
    List list(1000);
    list.canvas->GetDrawList();
    for (auto _ : state) {
        Testing::RunFrame();
        for (const Ref<Canvas>& canvas : Canvas::Shown()) benchmark::DoNotOptimize(&canvas->GetDrawList());
    }
}
BENCHMARK(StillScreen)->Unit(benchmark::kMicrosecond);

void OneOfThreeThousandWidgetsMoves(benchmark::State& state) {
    List list(1000);
    const Ref<SceneObject> mover = SceneObject::CreateRectangle("Mover", list.canvas->GetObject());
    mover->AddComponent<Image>();
    float x = 0;
    for (auto _ : state) {
        mover->GetRect().SetAnchoredPosition({x += 1, 0});
        benchmark::DoNotOptimize(&list.canvas->GetDrawList());
    }
}
BENCHMARK(OneOfThreeThousandWidgetsMoves)->Unit(benchmark::kMicrosecond);

void FillAndArrange10000Rows(benchmark::State& state) {
    for (auto _ : state) {
        List list(10000);
        benchmark::DoNotOptimize(list.content->GetChild(9999)->GetRect().GetAnchoredPosition());
    }
}
BENCHMARK(FillAndArrange10000Rows)->Unit(benchmark::kMillisecond);

void MeasureAText(benchmark::State& state) {
    List list(0);
    const Ref<Text> text = SceneObject::CreateRectangle("Text", list.content)->AddComponent<Text>();
    int i = 0;
    for (auto _ : state) {
        text->SetText("The quick brown fox jumps over the lazy dog " + std::to_string(++i));
        benchmark::DoNotOptimize(text->GetPreferredHeight(200));
    }
}
BENCHMARK(MeasureAText)->Unit(benchmark::kMicrosecond);

}  // namespace
