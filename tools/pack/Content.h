#pragma once

#include <functional>
#include <map>
#include <string>

// What the packer gathers before it writes anything: the files of every bundle and of the built-in resources.
struct Content {
    using Files = std::map<std::string, std::string>;  // bytes by name

    std::map<std::string, Files> bundles;  // by the names under which the game asks for them
    Files resources;

    // A file that somebody made goes before one that the packer would make up.
    void AddStandIn(const std::string& bundle, const std::string& name, std::string bytes) {
        bundles[bundle].emplace(name, std::move(bytes));
    }

    // "UI/Icons/Skill" -> "ui/icons/skill". Battle maps keep the spelling of the design tables.
    static std::string BundleName(const std::string& folder);
};

// A folder of content/ whose files become something else on the way into the game. Whoever owns the kind
// registers it, in a source file of tools/pack/:
//
//     const FolderConverter tables{"tables", [](const std::string& folder, Content& content) { ... }};
//
// What it throws ends the packing with that text.
struct FolderConverter {
    using Convert = std::function<void(const std::string& folder, Content& content)>;

    FolderConverter(std::string folder, Convert convert);
    static const std::map<std::string, Convert>& All();
};
