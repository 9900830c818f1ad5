#include "engine/assets/Archive.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/stat.h>
#include <unistd.h>

#include <zlib.h>

#include "engine/platform/Files.h"
#include "engine/platform/Log.h"

// An archive begins with a header of 16 bytes: "PACK", the version of the form, the length of the table and
// its checksum. The table holds the archive's name, the number of files, and for each its name, offset,
// length and checksum. Numbers are little-endian, names have their length in front, offsets count from the
// file's start.
namespace engine {
namespace {

constexpr std::string_view magic = "PACK";
constexpr uint32_t formVersion = 1;
constexpr uint64_t headerSize = 16;

uint32_t Checksum(std::string_view bytes) {
    return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

template <class T> void Put(std::string& out, T value) {
    out.append(reinterpret_cast<const char*>(&value), sizeof value);
}
void Put(std::string& out, const std::string& text) {
    Put(out, static_cast<uint32_t>(text.size()));
    out += text;
}

class TableReader {
public:
    explicit TableReader(std::string_view bytes) : left(bytes) {}

    template <class T> T Take() {
        T value;
        std::memcpy(&value, TakeBytes(sizeof value).data(), sizeof value);
        return value;
    }
    std::string TakeText() { return std::string(TakeBytes(Take<uint32_t>())); }
    bool IsEmpty() const { return left.empty(); }

private:
    std::string_view TakeBytes(size_t count) {
        if (count > left.size()) throw std::runtime_error("its table ends too early");
        const std::string_view bytes = left.substr(0, count);
        left.remove_prefix(count);
        return bytes;
    }

    std::string_view left;
};

std::vector<Archive*>& Open() {
    static auto* const open = new std::vector<Archive*>;  // never ends: archives may end last of all
    return *open;
}

}  // namespace

Shared<Archive> Archive::Open(const std::string& path, IfDamaged ifDamaged) {
    const Shared<Archive> archive(std::shared_ptr<Archive>(new Archive()));
    archive->path = path;
    archive->ifDamaged = ifDamaged;
    try {
        archive->file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
        if (archive->file < 0) throw std::runtime_error(std::strerror(errno));
        archive->ReadTable();
    } catch (const std::exception& error) {
        Log::Error("cannot open the archive \"" + path + "\": " + error.what());
        archive->OnDamage();
        return nullptr;
    }
    engine::Open().insert(engine::Open().begin(), archive.Get());
    return archive;
}

Archive::~Archive() { Close(); }

void Archive::Close() {
    std::erase(engine::Open(), this);
    UnloadAll();
    if (file >= 0) ::close(file);
    file = -1;
    entries.clear();
}

void Archive::ReadTable() {
    struct stat status {};
    if (::fstat(file, &status) != 0 || !S_ISREG(status.st_mode)) throw std::runtime_error("it is no file");
    const uint64_t fileSize = static_cast<uint64_t>(status.st_size);
    if (fileSize < headerSize) throw std::runtime_error("it is too short");

    const std::string header = ReadPart(0, headerSize);
    if (!header.starts_with(magic)) throw std::runtime_error("it is no archive");
    TableReader numbers(std::string_view(header).substr(magic.size()));
    if (numbers.Take<uint32_t>() != formVersion) throw std::runtime_error("its form is of another version");
    const uint32_t tableSize = numbers.Take<uint32_t>();
    if (tableSize > fileSize - headerSize) throw std::runtime_error("its table ends too early");
    const std::string bytes = ReadPart(headerSize, tableSize);
    if (Checksum(bytes) != numbers.Take<uint32_t>()) throw std::runtime_error("its table is damaged");

    TableReader table(bytes);
    name = table.TakeText();
    for (uint32_t count = table.Take<uint32_t>(); count > 0; --count) {
        const std::string fileName = table.TakeText();
        Entry entry;
        entry.offset = table.Take<uint64_t>();
        entry.size = table.Take<uint64_t>();
        entry.checksum = table.Take<uint32_t>();
        if (entry.offset > fileSize || entry.size > fileSize - entry.offset)
            throw std::runtime_error("it ends before \"" + fileName + "\" does");
        if (!entries.emplace(fileName, entry).second)
            throw std::runtime_error("it holds \"" + fileName + "\" twice");
    }
    if (!table.IsEmpty()) throw std::runtime_error("its table is too long");
}

std::string Archive::ReadPart(uint64_t offset, uint64_t size) const {
    std::string bytes(size, '\0');
    for (size_t done = 0; done < size;) {
        const ssize_t count =
            ::pread(file, bytes.data() + done, size - done, static_cast<off_t>(offset + done));
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) throw std::runtime_error(std::strerror(errno));
        if (count == 0) throw std::runtime_error("the archive ends too early");
        done += static_cast<size_t>(count);
    }
    return bytes;
}

std::vector<std::string> Archive::GetNames() const {
    std::vector<std::string> names;
    for (const auto& [fileName, entry] : entries) names.push_back(fileName);
    return names;
}

bool Archive::Contains(std::string_view fileName) const { return entries.contains(fileName); }

std::string Archive::Read(std::string_view fileName) const {
    const auto found = entries.find(fileName);
    if (found == entries.end())
        throw std::runtime_error(IsOpen() ? "the archive " + name + " has no such file"
                                          : "the archive is closed");
    try {
        std::string bytes = ReadPart(found->second.offset, found->second.size);
        if (Checksum(bytes) != found->second.checksum) throw std::runtime_error("it is damaged");
        return bytes;
    } catch (const std::exception&) {
        OnDamage();
        throw;
    }
}

// What is sound of it can still be read until it is closed. One that could not even be opened may be sound.
void Archive::OnDamage() const {
    if (ifDamaged == IfDamaged::Delete && file >= 0) ::unlink(path.c_str());
}

std::vector<Archive*> Archive::AllOpen() { return engine::Open(); }

std::string ArchiveWriter::Build() const {
    uint64_t tableSize = 2 * sizeof(uint32_t) + archiveName.size();
    for (const auto& [fileName, bytes] : files)
        tableSize += 2 * sizeof(uint32_t) + 2 * sizeof(uint64_t) + fileName.size();

    std::string table;
    Put(table, archiveName);
    Put(table, static_cast<uint32_t>(files.size()));
    uint64_t offset = headerSize + tableSize;
    for (const auto& [fileName, bytes] : files) {
        Put(table, fileName);
        Put(table, offset);
        Put(table, static_cast<uint64_t>(bytes.size()));
        Put(table, Checksum(bytes));
        offset += bytes.size();
    }

    std::string result(magic);
    Put(result, formVersion);
    Put(result, static_cast<uint32_t>(table.size()));
    Put(result, Checksum(table));
    result += table;
    for (const auto& [fileName, bytes] : files) result += bytes;
    return result;
}

bool ArchiveWriter::Save(const std::string& path) const { return Files::WriteAnywhere(path, Build()); }

}  // namespace engine
