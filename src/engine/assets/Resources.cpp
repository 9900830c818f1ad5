/*
 * Finds and loads assets by name below one shared root, which is a folder or an archive and, until
 * SetRoot succeeds, an empty folder containing nothing. Loading and lookup first turn a path into
 * a file name by trying the extensions known for the type, then ask the root for that name.
 * SetRoot swaps the root and then reads the scene and layer lists through it.
 */
#include "engine/assets/Resources.h"

#include <filesystem>

#include "engine/assets/Archive.h"
#include "engine/assets/AssetLoaders.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/text/Utf.h"
#include "engine/world/Lasting.h"
#include "engine/world/Scene.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// The root as a folder; without a path it is empty.
class Folder final : public AssetSource {
public:
    Folder() = default;
    explicit Folder(std::string path) : path(std::move(path)) {}

    std::vector<std::string> GetNames() const override {
        std::vector<std::string> names;
        std::error_code error;
        // The error-code forms end the loop on a missing folder, which then yields no names,
        // instead of throwing.
        for (fs::recursive_directory_iterator entry(path, error), end; !error && entry != end;
             entry.increment(error))
            if (entry->is_regular_file(error)) names.push_back(entry->path().lexically_relative(path));
        // Directory iteration has no specified order; sorting makes the list repeatable.
        std::sort(names.begin(), names.end());
        return names;
    }

    bool Contains(std::string_view name) const override {
        std::error_code error;
        return IsInside(name) && fs::is_regular_file(path / name, error);
    }

    std::string Read(std::string_view name) const override {
        std::optional<std::string> bytes;
        // A refused name and a failed read both leave `bytes` empty and end in the same exception.
        if (Contains(name)) bytes = Files::ReadAnywhere(path / name);
        if (!bytes) throw std::runtime_error("there is no such file in " + path.native());
        return std::move(*bytes);
    }

private:
    // Accepts only relative names already in normal form: "a/b.txt" passes, while "a/../b.txt",
    // "./a.txt", "/a" and "../a" do not. With an empty root path no name passes.
    bool IsInside(std::string_view name) const {
        const std::string plain = fs::path(name).lexically_normal();
        return !path.empty() && !plain.empty() && plain == name && plain[0] != '/' &&
               !plain.starts_with("..");
    }

    const fs::path path;
};

Shared<AssetSource>& Root() {
    // Never ends: the assets in it need the engine.
    static auto* const root = new Shared<AssetSource>(MakeShared<Folder>());
    return *root;
}

const LastingReset reset([] { Root() = MakeShared<Folder>(); });

// The name of the file behind a path that may lack its extension; empty when there is none.
std::string FileNameOf(std::string_view path, const TypeInfo& type) {
    // A path that already names a file the type can load wins; otherwise the first extension with
    // an existing file decides, so their order matters when several files share a stem.
    if (AssetLoaders::Find(path, type) != nullptr && Root()->Contains(path)) return std::string(path);
    for (const std::string& extension : AssetLoaders::ExtensionsOf(type))
        if (std::string name = std::string(path) + extension; Root()->Contains(name)) return name;
    return "";
}

// The lines of a text file; none when it is missing.
std::vector<std::string> ReadLines(std::string_view fileName) {
    std::vector<std::string> result;
    // Asked first because Read throws for a missing file, and these lists are optional.
    if (!Root()->Contains(fileName)) return result;
    const std::string text = Root()->Read(fileName);
    // Blank lines take no index: "A", an empty line and "B" give B index 1.
    for (const std::string_view line : Split(text, '\n'))
        if (!Trimmed(line).empty()) result.emplace_back(Trimmed(line));
    return result;
}

void ReadLists() {
    if (std::vector<std::string> scenes = ReadLines("scenes.txt"); !scenes.empty())
        Scenes::SetBuiltIn(std::move(scenes));
    const std::vector<std::string> layers = ReadLines("layers.txt");
    for (size_t i = 0; i < layers.size(); ++i) Layers::Set(static_cast<int32_t>(i), layers[i]);
}

}  // namespace

bool Resources::SetRoot(const std::string& folderOrArchive) {
    std::error_code error;
    Shared<AssetSource> root;
    if (fs::is_directory(folderOrArchive, error))
        root = MakeShared<Folder>(folderOrArchive);
    else
        root = Archive::Open(folderOrArchive);
    // The old root stays in place when nothing could be opened.
    if (!root) return false;
    Root() = root;
    // Must follow the assignment, since the lists are read through Root().
    ReadLists();
    return true;
}

Ref<Asset> Resources::Load(std::string_view path, const TypeInfo& type) {
    const std::string name = FileNameOf(path, type);
    return name.empty() ? nullptr : Root()->Load(name, type);
}

Shared<AssetLoad> Resources::LoadInBackground(std::string_view path, const TypeInfo& type) {
    const std::string name = FileNameOf(path, type);
    // Where Load returns null for an unknown path, this hands the path on unchanged and leaves the
    // outcome to the source.
    return Root()->LoadInBackground(name.empty() ? path : std::string_view(name), type);
}

void Resources::Unload(const Ref<Asset>& asset) { Root()->Unload(asset); }
bool Resources::Contains(std::string_view path, const TypeInfo& type) {
    return !FileNameOf(path, type).empty();
}
AssetSource& Resources::Source() { return *Root(); }

}  // namespace engine
