#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/AssetSource.h"

namespace engine {

// One file that holds many: the assets and scenes of one part of a game. Its table is checked when it is
// opened and each file when it is read, so that a damaged archive is an error and nothing worse.
class Archive final : public AssetSource {
public:
    enum class IfDamaged : uint8_t { Keep, Delete };  // the file, as soon as the damage is found

    // From any path. Empty when the archive is missing or damaged; the reason is logged.
    static Shared<Archive> Open(const std::string& path, IfDamaged ifDamaged = IfDamaged::Keep);
    // Like Close.
    ~Archive() override;

    // Destroys everything that was loaded from it; nothing more can be loaded.
    void Close();
    bool IsOpen() const { return file >= 0; }

    const std::string& GetName() const { return name; }  // under which it was packed
    const std::string& GetPath() const { return path; }

    std::vector<std::string> GetNames() const override;
    bool Contains(std::string_view fileName) const override;
    std::string Read(std::string_view fileName) const override;

    // The one opened last comes first.
    static std::vector<Archive*> AllOpen();

private:
    struct Entry {
        uint64_t offset = 0;
        uint64_t size = 0;
        uint32_t checksum = 0;
    };

    Archive() = default;
    void ReadTable();
    std::string ReadPart(uint64_t offset, uint64_t size) const;
    void OnDamage() const;

    std::string name;
    std::string path;
    std::map<std::string, Entry, std::less<>> entries;
    int file = -1;
    IfDamaged ifDamaged = IfDamaged::Keep;
};

// Packs files into an archive. The same files give the same bytes.
class ArchiveWriter {
public:
    explicit ArchiveWriter(std::string archiveName) : archiveName(std::move(archiveName)) {}

    // Replaces a file of the same name.
    void Add(std::string fileName, std::string bytes) { files[std::move(fileName)] = std::move(bytes); }
    // The archive as it lies on disk.
    std::string Build() const;
    // To any path, whole or not at all. False when it cannot be written.
    bool Save(const std::string& path) const;

private:
    std::string archiveName;
    std::map<std::string, std::string> files;
};

}  // namespace engine
