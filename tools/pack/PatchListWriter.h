#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

namespace engine {
class JsonNode;
}

// One bundle as the patch list names it.
struct PackedBundle {
    std::string name;
    std::string hash;  // of the file's bytes, in hexadecimal
    int32_t size = 0;
    uint32_t crc = 0;
    std::set<std::string> dependencies;
};

// The text of a patch list file. Its version and time stamp change whenever a bundle does, and only then.
std::string WritePatchList(const std::vector<PackedBundle>& bundles);

// A tree in the binary form that patch lists have; files hold that in Base64.
std::string WriteBinaryNodes(const engine::JsonNode& root);

uint32_t Crc32(const std::string& bytes);
