#include "assets/patch/PatchList.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "core/util/Crypt.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/text/ParseNumber.h"

std::string DefPatchList::GetPatchListFileName(int32_t version) {
    return FormatText("{0}_v{1}.{2}", "patch_list", version, "txt");
}

namespace {

using Kind = JsonNode::Kind;

// The text comes from a server: nothing in it is believed before it is checked against what is there.
class NodeReader {
public:
    explicit NodeReader(std::string_view bytes) : left(bytes) {}

    JsonNode ReadNode(int depth = 0) {
        if (depth > deepest) throw std::runtime_error("nodes lie too deep in each other");
        const int tag = static_cast<unsigned char>(Take(1)[0]);
        switch (tag) {
            case 1: {
                JsonNode list(Kind::List);
                for (int32_t count = ReadCount(1); count > 0; --count) list.Append(ReadNode(depth + 1));
                return list;
            }
            case 2: {
                JsonNode record(Kind::Record);
                for (int32_t count = ReadCount(2); count > 0; --count) {
                    std::string key = ReadText();
                    record.Append(std::move(key), ReadNode(depth + 1));
                }
                return record;
            }
            case 3: return JsonNode(Kind::Text, ReadText());
            case 4: return JsonNode(Kind::Number, FormatNumber(ReadNumber<int32_t>()));
            case 5: return JsonNode(Kind::Number, FormatNumber(ReadNumber<double>()));
            case 6: return JsonNode(Kind::Bool, Take(1)[0] != '\0' ? "true" : "false");
            case 7: return JsonNode(Kind::Number, FormatNumber(ReadNumber<float>()));
            default:
                throw std::runtime_error("Error deserializing JSON. Unknown tag: " + std::to_string(tag));
        }
    }

private:
    static constexpr int deepest = 64;

    std::string_view Take(size_t size) {
        if (size > left.size()) throw std::runtime_error("it ends too early");
        const std::string_view taken = left.substr(0, size);
        left.remove_prefix(size);
        return taken;
    }

    template <class T> T ReadNumber() {
        T number;
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }

    // More children than there are bytes for is a damaged count, and would only fill the memory.
    int32_t ReadCount(size_t bytesEach) {
        const int32_t count = ReadNumber<int32_t>();
        if (count > 0 && static_cast<size_t>(count) > left.size() / bytesEach)
            throw std::runtime_error("it ends too early");
        return count;
    }

    std::string ReadText() {
        uint64_t length = 0;
        for (int shift = 0;; shift += 7) {
            if (shift > 28) throw std::runtime_error("the length of a text is damaged");
            const unsigned char group = static_cast<unsigned char>(Take(1)[0]);
            length |= static_cast<uint64_t>(group & 0x7F) << shift;
            if ((group & 0x80) == 0) break;
        }
        return std::string(Take(length));
    }

    std::string_view left;
};

// It becomes the name of a folder.
bool IsPlainHex(const std::string& text) {
    return !text.empty() && text.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
}

// 0 when it is none: one bad entry must not keep everybody from starting.
template <class T> T ReadNumber(const JsonNode& bundle, const char* field) {
    return std::max<T>(ParseNumber<T>(bundle[field].Text()).value_or(0), 0);
}

void ReadBundles(const JsonNode& total, PatchList::Table& table) {
    if (!total) throw std::runtime_error("it lists no bundles");
    for (const JsonNode& element : total.Children()) {
        const JsonNode& name = element[DefPatchList::TOTAL_FIELD_BUNDLE_NAME];
        if (!name) throw std::runtime_error("a bundle has no name");
        AssetBundlePatchData data;
        data.hash = element[DefPatchList::TOTAL_FIELD_HASH].Text();
        if (!IsPlainHex(data.hash)) throw std::runtime_error("the hash of " + name.Text() + " is no number");
        data.size = ReadNumber<int32_t>(element, DefPatchList::TOTAL_FIELD_FILE_SIZE);
        data.crc = ReadNumber<uint32_t>(element, DefPatchList::TOTAL_FIELD_FILE_CRC);
        for (const JsonNode& dependency : element[DefPatchList::TOTAL_NODE_DEPENDENCY].Children())
            data.dependencyList.push_back(dependency.Text());
        if (!table.emplace(name.Text(), std::move(data)).second)
            throw std::runtime_error("it lists " + name.Text() + " twice");
    }
}

void ReadVariants(const JsonNode& list, std::vector<std::string>& variants) {
    for (const JsonNode& element : list.Children())
        if (const JsonNode& value = element[DefPatchList::VARIANT_FIELD_VALUE])
            variants.push_back(value.Text());
}

}  // namespace

JsonNode PatchList::ReadBinaryNodes(std::string_view bytes) { return NodeReader(bytes).ReadNode(); }

bool PatchList::Loader::Load(const std::string& text, Table& table, std::vector<std::string>& variants,
                             std::string& version, std::string& timestamp) {
    table.clear();
    variants.clear();
    if (text.empty()) return true;
    try {
        const JsonNode root = ReadBinaryNodes(Crypt::DecodeBase64(text));
        if (const JsonNode& header = root[DefPatchList::PATCH_LIST_HEADER][0]) {
            version = header[DefPatchList::PATCH_LIST_VERSION_KEY].Text();
            timestamp = header[DefPatchList::PATCH_LIST_TIMESTAMP_KEY].Text();
        }
        ReadBundles(root[DefPatchList::ROOT_TOTAL], table);
        ReadVariants(root[DefPatchList::ROOT_VARIANT], variants);
        return true;
    } catch (const std::exception& error) {
        Log::Error("the patch list is damaged: " + std::string(error.what()));
        table.clear();
        variants.clear();
        return false;
    }
}
