#include <benchmark/benchmark.h>

#include <memory>
#include <unordered_map>

#include "engine/Testing.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "engine/world/World.h"

using namespace engine;

// Each benchmark of the engine stands next to plain C++ that does the least the job needs.
namespace {

// ---- Updating 10,000 components ----

constexpr int componentCount = 10'000;

class Counter : public Component {
public:
    int64_t count = 0;

protected:
    void OnUpdate() override { ++count; }
};

void UpdateComponents(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < componentCount; ++i) SceneObject::Create("object")->AddComponent<Counter>();
    Testing::RunFrame();
    for (auto _ : state) World::RunUpdates();
}
BENCHMARK(UpdateComponents);

struct PlainUpdated {
    virtual ~PlainUpdated() = default;
    virtual void Update() = 0;
};
struct PlainCounter final : PlainUpdated {
    int64_t count = 0;
    // Else the compiler sees that there is only this class, and calls nothing.
    [[gnu::noipa]] void Update() override { ++count; }
};

void UpdateComponents_Plain(benchmark::State& state) {
    std::vector<std::unique_ptr<PlainUpdated>> objects;
    for (int i = 0; i < componentCount; ++i) objects.push_back(std::make_unique<PlainCounter>());
    for (auto _ : state)
        for (const std::unique_ptr<PlainUpdated>& object : objects) object->Update();
}
BENCHMARK(UpdateComponents_Plain);

// ---- Copying a template of 50 objects ----
// Five rows of nine cells. Each object has a component with a few values and two references into the tree.

class Cell : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t id = 0;
    float width = 0;
    float height = 0;
    std::string text;
    Ref<SceneObject> row;
    Ref<Cell> next;
};
DESCRIBE_COMPONENT(Cell, Component, FIELDS(id, width, height, text, row, next))

void CopyTemplate(benchmark::State& state) {
    TestWorld world;
    const Ref<SceneObject> source = SceneObject::CreateIn(Scenes::Shelf(), "template");
    Ref<Cell> last;
    const auto addCell = [&last](const Ref<SceneObject>& object, const Ref<SceneObject>& row) {
        const Ref<Cell> cell = object->AddComponent<Cell>();
        cell->id = 7;
        cell->text = "a text of its own";
        cell->row = row;
        cell->next = last;
        last = cell;
    };
    for (int i = 0; i < 5; ++i) {
        const Ref<SceneObject> row = SceneObject::Create("row", source);
        addCell(row, source);
        for (int k = 0; k < 9; ++k) addCell(SceneObject::Create("cell", row), row);
    }
    for (auto _ : state) {
        DestroyNow(SceneObject::Copy(source));
        World::Purge();
    }
}
BENCHMARK(CopyTemplate);

struct PlainCell {
    int32_t id = 0;
    float width = 0;
    float height = 0;
    std::string text;
    struct PlainObject* row = nullptr;
    PlainCell* next = nullptr;
};
struct PlainObject {
    std::string name;
    std::string tag;
    int32_t layer = 0;
    Vector3 position;
    Quaternion rotation;
    Vector3 scale;
    std::unique_ptr<PlainCell> cell;
    std::vector<std::unique_ptr<PlainObject>> children;
};
using Counterparts = std::unordered_map<const void*, void*>;

std::unique_ptr<PlainObject> CopyPlain(const PlainObject& source, Counterparts& counterparts) {
    auto copy = std::make_unique<PlainObject>();
    copy->name = source.name;
    copy->tag = source.tag;
    copy->layer = source.layer;
    copy->position = source.position;
    copy->rotation = source.rotation;
    copy->scale = source.scale;
    counterparts[&source] = copy.get();
    if (source.cell) {
        copy->cell = std::make_unique<PlainCell>(*source.cell);
        counterparts[source.cell.get()] = copy->cell.get();
    }
    copy->children.reserve(source.children.size());
    for (const auto& child : source.children) copy->children.push_back(CopyPlain(*child, counterparts));
    return copy;
}

void Redirect(PlainObject& object, const Counterparts& counterparts) {
    if (object.cell) {
        const auto row = counterparts.find(object.cell->row);
        if (row != counterparts.end()) object.cell->row = static_cast<PlainObject*>(row->second);
        const auto next = counterparts.find(object.cell->next);
        if (next != counterparts.end()) object.cell->next = static_cast<PlainCell*>(next->second);
    }
    for (const auto& child : object.children) Redirect(*child, counterparts);
}

void CopyTemplate_Plain(benchmark::State& state) {
    PlainObject source;
    source.name = "template";
    PlainCell* last = nullptr;
    const auto add = [&last](PlainObject& parent, const char* name) -> PlainObject& {
        PlainObject& object = *parent.children.emplace_back(std::make_unique<PlainObject>());
        object.name = name;
        object.cell = std::make_unique<PlainCell>(PlainCell{7, 0, 0, "a text of its own", &parent, last});
        last = object.cell.get();
        return object;
    };
    for (int i = 0; i < 5; ++i) {
        PlainObject& row = add(source, "row");
        for (int k = 0; k < 9; ++k) add(row, "cell");
    }
    for (auto _ : state) {
        Counterparts counterparts;
        const std::unique_ptr<PlainObject> copy = CopyPlain(source, counterparts);
        Redirect(*copy, counterparts);
        benchmark::DoNotOptimize(copy.get());
    }
}
BENCHMARK(CopyTemplate_Plain);

}  // namespace
