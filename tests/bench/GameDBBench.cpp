// Loads 66 design tables with 100,000 records in all, against merely reading the same bytes.
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include <benchmark/benchmark.h>
#include <unistd.h>

#include "assets/bundles/AssetBundleType.h"
#include "data/DataFiles.h"
#include "data/GameDB.h"
#include "data/tables/TableText.h"

namespace {

namespace fs = std::filesystem;

// Every text column holds a name as long as usual; numbers take the same room whatever they are.
std::string LargeTable(const GameDB::Table& table, int32_t firstID, int32_t count) {
    std::string text = "*";
    for (const FieldInfo* field : table.reader.RecordType().AllFields()) {
        if (field->type().kind == TypeKind::Text)
            text += " | " + std::string(field->name) + " = localize_name_{ID}";
        if (field->name == "Level") text += " | Level = {ID}";
    }
    text += "\nID\n";
    for (int32_t id = firstID; id < firstID + count; id++) text += std::to_string(id) + "\n";
    return TableText::ToBinary(table.reader.RecordType(), text);
}

// The files in a folder of their own, so that both sides read from disk.
const fs::path& Folder() {
    static const fs::path folder = [] {
        const fs::path made = fs::temp_directory_path() / ("design-tables-" + std::to_string(::getpid()));
        fs::create_directories(made);
        GameDB game;
        const std::vector<GameDB::Table> tables = game.Tables();
        const int32_t count = 100'000 / static_cast<int32_t>(tables.size()) + 1;
        for (size_t i = 0; i < tables.size(); i++)
            std::ofstream(made / tables[i].name, std::ios::binary)
                << LargeTable(tables[i], static_cast<int32_t>(i) * count + 1, count);
        return made;
    }();
    return folder;
}

std::string ReadFile(const std::string& name) {
    const fs::path path = Folder() / name;
    std::string bytes(fs::file_size(path), '\0');
    std::ifstream(path, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    return bytes;
}

void LoadDesignTables(benchmark::State& state) {
    DataFiles::SetSource(
        [](AssetBundleType, const std::string& name) { return std::optional(ReadFile(name)); });
    Folder();
    for (auto _ : state) {
        const Shared<GameDB> game = GameDB::Instance();
        if (!game->initInstanceError.empty()) state.SkipWithError(game->initInstanceError.c_str());
        game->ReleaseSingleton();
    }
}
BENCHMARK(LoadDesignTables)->Unit(benchmark::kMillisecond)->Iterations(20);

void ReadTheSameBytes(benchmark::State& state) {
    GameDB game;
    int64_t size = 0;
    for (auto _ : state) {
        size = 0;
        for (const GameDB::Table& table : game.Tables())
            size += static_cast<int64_t>(ReadFile(std::string(table.name)).size());
        benchmark::DoNotOptimize(size);
    }
    state.counters["MB"] = static_cast<double>(size) / 1e6;
    fs::remove_all(Folder());
}
BENCHMARK(ReadTheSameBytes)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
