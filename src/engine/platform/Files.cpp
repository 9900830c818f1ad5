#include "engine/platform/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <memory>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Root {
    std::string path;
    bool isGiven = false;
    bool isForTests = false;
};
// Never ends: preferences are saved at the very end of the program.
Root& TheRoot() {
    static auto* const root = new Root;
    return *root;
}

// Also where it cannot be made: any other place would lose the account without a word.
std::string FolderOfThisProgram() {
    const auto variable = [](const char* name) {
        return fs::path(std::getenv(name) ? std::getenv(name) : "");
    };
    fs::path data = variable("XDG_DATA_HOME");
    if (data.empty()) data = variable("HOME") / ".local/share";
    return data / program_invocation_short_name;
}

std::string FolderOfOneTest() {
    std::string path = fs::temp_directory_path() / (std::string(program_invocation_short_name) + "-XXXXXX");
    return mkdtemp(path.data()) == nullptr ? "" : path;
}

const LastingReset reset([] {
    Root& root = TheRoot();
    if (root.isGiven) return;
    std::error_code error;
    if (root.isForTests && !root.path.empty()) fs::remove_all(root.path, error);
    root = {.isForTests = true};
});

bool Failed(std::string_view what, const std::string& path, const std::string& reason) {
    Log::Error(std::string(what) + " \"" + path + "\": " + reason);
    return false;
}
bool Failed(std::string_view what, const std::string& path) {
    const int reason = errno;
    // Only the person at the machine can help here, so it is said once even when the log is silent.
    static bool isSaid = false;
    const bool isUpToPerson = reason == ENOSPC || reason == EDQUOT || reason == EROFS || reason == EACCES;
    if (isUpToPerson && !Log::HasOutput() && !std::exchange(isSaid, true))
        std::fprintf(stderr, "%s \"%s\": %s\n", std::string(what).c_str(), path.c_str(),
                     std::strerror(reason));
    return Failed(what, path, std::strerror(reason));
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

// A rename is only safe on the disk once its folder is.
void SyncFolder(const fs::path& folder) {
    const int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (file < 0) return;
    ::fsync(file);
    ::close(file);
}

std::vector<std::string> List(std::string_view folder, fs::file_type wanted) {
    std::vector<std::string> names;
    const std::string path = Files::Resolve(folder);
    if (path.empty()) return names;
    std::error_code error;
    for (fs::directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error))
        if (entry->status(error).type() == wanted) names.push_back(entry->path().filename());
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace

void Files::SetDataFolder(std::string folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) Failed("cannot make the folder", folder, error.message());
    std::string path = fs::absolute(folder).lexically_normal();
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    TheRoot() = {std::move(path), true};
}

const std::string& Files::DataFolder() {
    Root& root = TheRoot();
    if (root.path.empty()) {
        const bool isForTests = root.isForTests;
        SetDataFolder(isForTests ? FolderOfOneTest() : FolderOfThisProgram());
        root.isGiven = false;
        root.isForTests = isForTests;
    }
    return root.path;
}

std::string Files::Resolve(std::string_view path) {
    const fs::path root = DataFolder();
    std::string full = (root / path).lexically_normal();  // an absolute path stays as it is
    while (full.size() > 1 && full.ends_with('/')) full.pop_back();
    const bool isInside =
        full == root || (full.starts_with(root.native()) && full[root.native().size()] == '/');
    if (isInside && path.find('\0') == std::string_view::npos) return full;
    Failed("refused a path outside the data folder:", std::string(path), "it is not below " + root.native());
    return "";
}

bool Files::Exists(std::string_view path) { return Size(path) >= 0; }

int64_t Files::Size(std::string_view path) {
    const std::string full = Resolve(path);
    std::error_code error;
    if (full.empty() || !fs::is_regular_file(full, error)) return -1;
    const uintmax_t size = fs::file_size(full, error);
    return error ? -1 : static_cast<int64_t>(size);
}

std::optional<std::string> Files::Read(std::string_view path) {
    const std::string full = Resolve(path);
    if (full.empty()) return std::nullopt;
    return ReadAnywhere(full);
}

std::optional<std::string> Files::ReadSecret(std::string_view path) {
    if (!Exists(path)) return std::nullopt;
    const std::string full = Resolve(path);
    if (::chmod(full.c_str(), 0600) != 0) Failed("cannot hide", full);
    std::optional<std::string> bytes = Read(path);
    if (!bytes) SetAside(path);
    return bytes;
}

void Files::SetAside(std::string_view path) {
    if (!Exists(path)) return;
    const std::string full = Resolve(path);
    if (::rename(full.c_str(), (full + ".damaged").c_str()) != 0) Failed("cannot rename", full);
}

std::optional<std::string> Files::ReadAnywhere(const std::string& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return std::nullopt;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), &std::fclose);
    std::string bytes;
    if (file) {
        char buffer[1 << 16];
        size_t count = 0;
        while ((count = std::fread(buffer, 1, sizeof buffer, file.get())) > 0) bytes.append(buffer, count);
    }
    if (file && !std::ferror(file.get())) return bytes;
    Failed("cannot read", path);
    return std::nullopt;
}

bool Files::Write(std::string_view path, std::string_view bytes, Access access) {
    const std::string full = Resolve(path);
    return !full.empty() && WriteAnywhere(full, bytes, access);
}

bool Files::WriteAnywhere(const std::string& path, std::string_view bytes, Access access) {
    const fs::path folder = fs::path(path).parent_path();
    std::error_code error;
    if (!folder.empty()) fs::create_directories(folder, error);
    if (error) return Failed("cannot make the folder", folder, error.message());

    const std::string beside = path + ".new";
    ::unlink(beside.c_str());  // left by a crash, perhaps readable by everybody
    const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC,
                            access == Access::UserOnly ? 0600 : 0644);
    if (file < 0) return Failed("cannot write", path);
    const bool isWritten = WriteAll(file, bytes) && ::fsync(file) == 0;
    const int reason = errno;
    const bool isClosed = ::close(file) == 0;
    if (isWritten && isClosed && ::rename(beside.c_str(), path.c_str()) == 0) {
        SyncFolder(folder.empty() ? "." : folder);
        return true;
    }
    if (!isWritten) errno = reason;
    Failed("cannot write", path);
    ::unlink(beside.c_str());
    return false;
}

bool Files::Delete(std::string_view path) {
    const std::string full = Resolve(path);
    if (full.empty() || full == DataFolder()) return false;
    std::error_code error;
    fs::remove(full, error);
    return !error || Failed("cannot delete", full, error.message());
}

bool Files::MakeFolder(std::string_view path) {
    const std::string full = Resolve(path);
    if (full.empty()) return false;
    std::error_code error;
    fs::create_directories(full, error);
    return !error || Failed("cannot make the folder", full, error.message());
}

bool Files::FolderExists(std::string_view path) {
    const std::string full = Resolve(path);
    std::error_code error;
    return !full.empty() && fs::is_directory(full, error);
}

std::vector<std::string> Files::ListFiles(std::string_view folder) {
    return List(folder, fs::file_type::regular);
}
std::vector<std::string> Files::ListFolders(std::string_view folder) {
    return List(folder, fs::file_type::directory);
}

bool FileStream::Open(std::string_view path) {
    Close();
    failed = false;
    const std::string full = Files::Resolve(path);
    if (full.empty()) return false;
    const int handle = ::open(full.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
    file = handle < 0 ? nullptr : ::fdopen(handle, "wb");  // which cuts nothing off
    return file != nullptr || Failed("cannot write", full);
}

bool FileStream::Write(std::string_view bytes) {
    if (file == nullptr)
        failed = true;
    else if (std::fwrite(bytes.data(), 1, bytes.size(), file) != bytes.size() && !std::exchange(failed, true))
        Failed("cannot write in", Files::DataFolder());
    return !failed;
}

bool FileStream::Close() {
    if (file != nullptr && std::fclose(file) != 0 && !std::exchange(failed, true))
        Failed("cannot write in", Files::DataFolder());
    file = nullptr;
    return !failed;
}

}  // namespace engine
