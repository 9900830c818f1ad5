#pragma once

#include <cstdint>
#include <cstdio>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Files that outlive the program, all below one data folder. Paths are relative to it or begin with it; one
// that leads out of it is refused. Nothing here throws: what fails answers so and logs the reason.
class Files {
public:
    enum class Access : uint8_t { Everybody, UserOnly };  // who may read a new file

    // Made when it is missing. Without it the system decides where this program keeps its data; in tests each
    // TestWorld then has an empty folder of its own.
    static void SetDataFolder(std::string folder);
    static const std::string& DataFolder();  // no slash at the end

    // The full path; empty when it leads out of the data folder.
    static std::string Resolve(std::string_view path);

    static bool Exists(std::string_view path);   // files only
    static int64_t Size(std::string_view path);  // -1: no such file
    // Nothing when it is missing or unreadable.
    static std::optional<std::string> Read(std::string_view path);
    // The same, after which nobody but the user can read it, wherever it has come from. One that cannot be read is
    // set aside.
    static std::optional<std::string> ReadSecret(std::string_view path);
    // Adds ".damaged" to the file's name: nothing overwrites it then, and a person may mend it.
    static void SetAside(std::string_view path);
    // The file is replaced whole or, whatever happens, stays what it was. Folders on the way are made.
    static bool Write(std::string_view path, std::string_view bytes, Access access = Access::Everybody);
    static bool Delete(std::string_view path);  // a file or an empty folder; true when it is gone

    static bool MakeFolder(std::string_view path);
    static bool FolderExists(std::string_view path);
    // Names directly below, sorted.
    static std::vector<std::string> ListFiles(std::string_view folder);
    static std::vector<std::string> ListFolders(std::string_view folder);

    // For tools and for files that come with the program: any path at all.
    static std::optional<std::string> ReadAnywhere(const std::string& path);
    static bool WriteAnywhere(const std::string& path, std::string_view bytes,
                              Access access = Access::Everybody);
};

// Writes a file from its start as the bytes come, without cutting it short: a tail of a longer file stays.
class FileStream {
public:
    FileStream() = default;
    explicit FileStream(std::string_view path) { Open(path); }
    ~FileStream() { Close(); }
    FileStream(const FileStream&) = delete;

    bool Open(std::string_view path);  // made when missing
    bool IsOpen() const { return file != nullptr; }
    bool Write(std::string_view bytes);
    bool Close();  // false when something could not be written

private:
    std::FILE* file = nullptr;
    bool failed = false;
};

}  // namespace engine
