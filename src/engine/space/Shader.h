#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Asset.h"

namespace engine {

// The identity of a way to draw, by its name; how it looks is the drawing's affair. It says which properties
// its materials have. Keywords and the level of detail for all shaders together are kept here too.
class Shader final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Shader> Create(std::string name, std::vector<std::string> properties = {});

    std::vector<std::string> properties;
    int32_t levelOfDetail = 0;  // not drawn, or drawn by a simpler one, above the maximum
    bool isSupported = true;

    bool HasProperty(std::string_view property) const;

    // Numbers that stand for property names for the whole run of the program.
    static int32_t PropertyId(std::string_view property);
    static const std::string& PropertyName(int32_t id);

    // For all materials, besides their own keywords.
    static void EnableKeyword(const std::string& keyword);
    static void DisableKeyword(const std::string& keyword);
    static bool IsKeywordEnabled(std::string_view keyword);
    static int32_t GetMaximumLevelOfDetail();
    static void SetMaximumLevelOfDetail(int32_t level);
};

}  // namespace engine
