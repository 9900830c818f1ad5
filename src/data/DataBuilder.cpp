#include "data/DataBuilder.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "data/GameDB.h"
#include "data/sync/ActorAnimSync.h"
#include "data/sync/AnimSyncIntegratedDataLoader.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "data/tables/TableText.h"
#include "engine/text/Json.h"

namespace {

namespace fs = std::filesystem;

std::string ReadText(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " cannot be read");
    return {std::istreambuf_iterator<char>(file), {}};
}

// Builds a file out of every text with that extension.
template <class Build>
DataBuilder::Files BuildAll(const std::string& folder, std::string_view extension, Build build) {
    DataBuilder::Files files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        if (entry.path().extension() != extension) continue;
        try {
            files[entry.path().stem().string() + ".bytes"] =
                build(entry.path().stem().string(), ReadText(entry));
        } catch (const std::exception& error) {
            throw std::runtime_error(entry.path().string() + ": " + error.what());
        }
    }
    return files;
}

}  // namespace

struct AnimSyncText {
    DESCRIBED_RECORD
    std::string state;
    int32_t rune = 0;
    std::string clip;  // the state's own name when empty
    std::vector<AnimEventSaveInfo> events;
};
DESCRIBE(AnimSyncText, state, rune, clip, events)

DataBuilder::Files DataBuilder::BuildTables(const std::string& folder) {
    GameDB game;
    std::map<std::string, const TypeInfo*> tables;
    for (const GameDB::Table& table : game.Tables()) tables.emplace(table.name, &table.reader.RecordType());

    Files files = BuildAll(folder, ".txt", [&](const std::string& name, const std::string& text) {
        const auto table = tables.find(name);
        if (table == tables.end()) throw std::runtime_error("the game has no such table");
        return TableText::ToBinary(*table->second, text);
    });
    for (const auto& [name, record] : tables)
        if (!files.contains(name + ".bytes"))
            throw std::runtime_error(folder + "/" + name + ".txt is missing");
    return files;
}

DataBuilder::Files DataBuilder::BuildAnimSyncs(const std::string& folder) {
    return BuildAll(folder, ".json", [](const std::string&, const std::string& text) {
        std::vector<AnimSyncText> syncs;
        Json::Read(text, syncs);

        BinaryWriter writer;
        writer.WriteInt32(AnimSyncIntegratedDataLoader::currentVersion);
        writer.WriteInt32(static_cast<int32_t>(syncs.size()));
        for (AnimSyncText& sync : syncs) {
            const EnumMember* state = TypeOf<ANIM_STATE>().FindMember(sync.state);
            if (state == nullptr)
                throw std::runtime_error("there is no animation state \"" + sync.state + "\"");
            writer.WriteInt32(ActorAnimSync::GetAnimSyncID(static_cast<ANIM_STATE>(state->value), sync.rune));
            writer.WriteString(sync.clip.empty() ? sync.state : sync.clip);
            writer.WriteInt32(ActorAnimSync::HashOf(sync.state));
            writer.WriteInt32(static_cast<int32_t>(sync.events.size()));
            for (AnimEventSaveInfo& event : sync.events) {
                event.sAnimState = sync.state;
                WriteVersionedRecord(writer, TypeOf<AnimEventSaveInfo>(), &event);
            }
        }
        // A file that is too small is taken for a damaged one.
        writer.bytes.resize(std::max(writer.bytes.size(), AnimSyncIntegratedDataLoader::smallestFile));
        return writer.bytes;
    });
}

DataBuilder::Files DataBuilder::BuildProjectiles(const std::string& folder) {
    return BuildAll(folder, ".json", [](const std::string&, const std::string& text) {
        ProjectileSaveInfo projectile;
        Json::Read(text, projectile);

        BinaryWriter writer;
        writer.WriteInt32(ProjectileIntegratedDataLoader::currentVersion);
        WriteVersionedRecord(writer, TypeOf<ProjectileSaveInfo>(), &projectile);
        return writer.bytes;
    });
}
