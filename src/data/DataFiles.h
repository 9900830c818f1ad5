#pragma once

#include "core/Game.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

enum class AssetBundleType : int32_t;

// The binary files behind the static game data: design tables, animation syncs and projectiles. They lie in
// asset bundles, unless a test or a tool sets another source.
class DataFiles {
public:
    // Answers a file's bytes, or nothing when there is none of that name.
    using Source = std::function<std::optional<std::string>(AssetBundleType bundle, const std::string& name)>;

    static void SetSource(Source source);  // empty: the bundles again
    // Files by name, "Actor.bytes", as DataBuilder makes them.
    static void SetSource(std::map<std::string, std::string> files);
    // Names come out of downloaded data: one that is no plain file name finds nothing.
    static std::optional<std::string> Read(AssetBundleType bundle, std::string_view name);

    static bool IsFileName(std::string_view name);
    // For names that others will load by. What is refused is logged; an empty name is none and stays.
    static void ClearUnlessFileName(std::string& name);
    // Copies of a scene object are named "goblin(Clone)" after their model; the file is named like the model.
    static std::string_view IgnoreCloneString(std::string_view name) {
        return name.substr(0, name.find('('));
    }
};
