#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "core/util/OrderedMap.h"
#include "engine/text/Json.h"

// Names inside the patch list file, and the file's own.
struct DefPatchList {
    static constexpr const char* PATCH_LIST_VERSION = "1";
    static constexpr const char* PATCH_LIST_DEBUG = "patch_list_debug";
    static constexpr const char* PATCH_LIST_DETAIL = "patch_list_detail";
    static constexpr const char* PATCH_LIST_HEADER = "header";
    static constexpr const char* PATCH_LIST_VERSION_KEY = "version";
    static constexpr const char* PATCH_LIST_TIMESTAMP_KEY = "timestamp";
    static constexpr const char* ROOT_TOTAL = "total";
    static constexpr const char* TOTAL_FIELD_BUNDLE_NAME = "bundleName";
    static constexpr const char* TOTAL_FIELD_HASH = "hash";
    static constexpr const char* TOTAL_FIELD_FILE_SIZE = "size";
    static constexpr const char* TOTAL_FIELD_FILE_CRC = "crc";
    static constexpr const char* TOTAL_NODE_DEPENDENCY = "dependency";
    static constexpr const char* ROOT_VARIANT = "variant";
    static constexpr const char* VARIANT_FIELD_VALUE = "value";

    static std::string GetPatchListFileName(int32_t version);  // "patch_list_v3.txt"
};

// One bundle of the list.
struct AssetBundlePatchData {
    std::string hash;
    int32_t size = 0;
    uint32_t crc = 0;
    std::vector<std::string> dependencyList;
};

namespace PatchList {

// By bundle name, in the order of the file.
using Table = OrderedMap<std::string, AssetBundlePatchData>;

struct Loader {
    // Reads the text of a patch list file. False, with an empty table, unless every entry is sound; an empty
    // text holds nothing and is sound. A list without header leaves version and time stamp alone.
    static bool Load(const std::string& text, Table& table, std::vector<std::string>& variants,
                     std::string& version, std::string& timestamp);
};

// A tree of values in binary form. Throws std::runtime_error when it is cut short or damaged; what follows
// the tree is ignored.
JsonNode ReadBinaryNodes(std::string_view bytes);

}  // namespace PatchList
