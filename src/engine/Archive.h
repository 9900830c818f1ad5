#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/AssetSource.h"

namespace engine {

// One file that holds many: the assets and scenes of one part of a game. What it contains is checked when it is
// opened, and each file again when it is read, so that a damaged archive is an error and nothing worse.
class Archive final : public AssetSource {
public:
    // A path of its own, not one of the data folder. Empty when it is missing or damaged, with the reason in
    // `error` or else in the log.
    static Shared<Archive> Open(const std::string& path, std::string* error = nullptr);
    ~Archive() override;

    // Destroys everything that was loaded from it; nothing more can be loaded. The last owner's end does so too.
    void Close();
    bool IsOpen() const { return isOpen; }

    const std::string& GetName() const { return name; }  // the name it was packed under
    const std::string& GetPath() const { return path; }

    std::vector<std::string> GetNames() const override;
    bool Contains(std::string_view fileName) const override;
    bool Read(std::string_view fileName, std::string& bytes) const override;

    // All open ones, the one opened last first.
    static std::vector<Archive*> AllOpen();

private:
    friend class ArchiveReader;
    struct Entry {
        uint64_t offset = 0;
        uint64_t size = 0;
        uint32_t checksum = 0;
    };

    Archive() = default;

    std::string name;
    std::string path;
    std::map<std::string, Entry, std::less<>> entries;
    bool isOpen = true;
};

// Packs files into an archive. The same files give the same bytes.
class ArchiveWriter {
public:
    explicit ArchiveWriter(std::string archiveName) : archiveName(std::move(archiveName)) {}

    // Replaces a file of the same name.
    void Add(std::string fileName, std::string bytes);
    // The whole archive, as it lies on disk.
    std::string Build() const;
    // Whole or not at all; false when it cannot be written.
    bool Save(const std::string& path) const;

private:
    std::string archiveName;
    std::map<std::string, std::string> files;
};

}  // namespace engine
