/*
 * Packs a source folder into archives that a game can download, and skips the work when nothing
 * has changed. Run compares a stamp of the inputs with that of the last finished run, gathers all
 * content in memory, and writes archives, configuration and patch list. Each bundle lies in a
 * folder named after its content, so a changed bundle gets a new folder beside the old one, which
 * is deleted at the end.
 */
#include "Packer.h"

#include <filesystem>
#include <set>
#include <stdexcept>

#include "References.h"
#include "StandIns.h"
#include "WalkMaker.h"
#include "core/util/Crypt.h"
#include "engine/assets/Archive.h"
#include "engine/platform/Files.h"
#include "engine/text/Json.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Skips files whose names start with a dot and notes in .md. A folder that does not exist gives an
// empty list. Sorting matters because the file system lists in no fixed order, which would change
// the stamp without a reason.
std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    if (fs::is_directory(folder))
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && !entry.path().filename().native().starts_with(".") &&
                entry.path().extension() != ".md")
                files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

std::string ReadFile(const fs::path& path) {
    std::optional<std::string> bytes = Files::ReadAnywhere(path);
    if (!bytes) throw std::runtime_error("cannot read " + path.native());
    return std::move(*bytes);
}

// Leaves a file alone that has these bytes already.
void WriteFile(const fs::path& path, const std::string& bytes) {
    // The size is compared first to avoid reading most changed files. An unchanged file also keeps
    // its time of modification.
    if (fs::exists(path) && fs::file_size(path) == bytes.size() && ReadFile(path) == bytes) return;
    if (!Files::WriteAnywhere(path, bytes)) throw std::runtime_error("cannot write " + path.native());
}

// WriteBundle and DeleteAllBut must both take the name from here, or the cleanup would delete
// folders that were just written.
std::string FolderOf(const PackedBundle& bundle) { return bundle.hash + "-" + std::to_string(bundle.crc); }

}  // namespace

// Returns false if the output was up to date and true after packing.
bool Packer::Run() {
    const std::string stampFile = out + "/packed.txt";
    const std::string stamp = Stamp();
    if (fs::exists(stampFile) && ReadFile(stampFile) == stamp) return false;

    // Until all is written, nobody may take it for finished.
    fs::remove(stampFile);
    Write(Gather());
    // This stamp was taken before the files were read, so an edit during the run makes the next
    // run pack again.
    WriteFile(stampFile, stamp);
    return true;
}

// Uses names, sizes and times instead of contents, which is quick. The output folder is not looked
// at; removing packed.txt forces a new run.
std::string Packer::Stamp() const {
    std::string all;
    std::vector<fs::path> files = FilesBelow(source);
    // The packer's own program counts as an input, since a changed converter can change the output
    // from the same sources.
    files.push_back(fs::canonical("/proc/self/exe"));
    for (const fs::path& file : files)
        all += file.native() + " " + std::to_string(fs::file_size(file)) + " " +
               std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
    return Crypt::EncodeMd5(all);
}

Content Packer::Gather() const {
    Content content;
    GatherBundles(content);
    const fs::path resources = fs::path(source) / "resources";
    for (const fs::path& file : FilesBelow(resources))
        content.resources[file.lexically_relative(resources)] = ReadFile(file);
    for (const auto& [folder, convert] : FolderConverter::All())
        if (const fs::path path = fs::path(source) / folder; fs::exists(path)) convert(path, content);
    AddStandIns(source, out + "/made", content);
    AddWalkableGround(content);
    return content;
}

void Packer::GatherBundles(Content& content) const {
    const fs::path root = fs::path(source) / "bundles";
    for (const fs::path& file : FilesBelow(root)) {
        std::string bundle = Content::BundleName(file.parent_path().lexically_relative(root));
        // The game asks for each battle map by a bundle of its own.
        if (bundle.starts_with("level/") && file.extension() == ".scene")
            bundle += "/" + file.stem().native();
        // Files are stored by their bare names, as the bundle already stands for the folder.
        content.bundles[bundle][file.filename()] = ReadFile(file);
    }
}

void Packer::Write(const Content& content) const {
    ArchiveWriter resources("resources");
    for (const auto& [name, bytes] : content.resources) resources.Add(name, bytes);
    WriteFile(out + "/resources.pak", resources.Build());

    // Needs the whole content at once, because it concerns links between bundles.
    const std::map<std::string, std::set<std::string>> dependencies = FindDependencies(content);
    std::vector<PackedBundle> bundles;
    for (const auto& [name, files] : content.bundles) {
        bundles.push_back(WriteBundle(name, files));
        if (const auto found = dependencies.find(name); found != dependencies.end())
            bundles.back().dependencies = found->second;
    }

    const std::string release = out + "/server/" + releaseFolder;
    const std::string config = ReadFile(source + "/config.json");
    WriteFile(release + "config.json", config);
    const std::string version = JsonNode::Parse(config)["bundle_version"].Text();
    WriteFile(release + "patch_list_v" + version + ".txt", WritePatchList(bundles));
    // Comes after the patch list is written, so the old folders stay until the new list is in
    // place.
    DeleteAllBut(bundles);
}

PackedBundle Packer::WriteBundle(const std::string& name, const Content::Files& files) const {
    ArchiveWriter archive(name);
    for (const auto& [fileName, bytes] : files) archive.Add(fileName, bytes);
    const std::string bytes = archive.Build();
    // Hash, size and checksum all describe the finished archive and not the files in it. The size
    // is kept in 32 bits, so an archive must stay below 2 GB.
    PackedBundle bundle{name, Crypt::EncodeMd5(bytes), static_cast<int32_t>(bytes.size()), Crc32(bytes), {}};
    // The file takes the last part of the name, so level/a/b becomes b.pak. Without a slash, npos
    // + 1 is 0 and the whole name is used.
    WriteFile(
        out + "/server/" + releaseFolder + FolderOf(bundle) + "/" + name.substr(name.rfind('/') + 1) + ".pak",
        bytes);
    return bundle;
}

void Packer::DeleteAllBut(const std::vector<PackedBundle>& bundles) const {
    std::set<std::string> wanted;
    for (const PackedBundle& bundle : bundles) wanted.insert(FolderOf(bundle));
    // Collected first, because deleting entries while a directory_iterator runs over them makes
    // its further course unspecified. Plain files, such as patch lists of other versions, are
    // kept.
    std::vector<fs::path> stale;
    for (const fs::directory_entry& entry : fs::directory_iterator(out + "/server/" + releaseFolder))
        if (entry.is_directory() && !wanted.contains(entry.path().filename())) stale.push_back(entry.path());
    for (const fs::path& folder : stale) fs::remove_all(folder);
}
