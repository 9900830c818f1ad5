/*
 * Finds out which bundles need which others. The text files of a bundle are parsed, names that
 * look like assets are collected from them, and FindTarget looks up the bundle that holds each
 * one. FindDependencies then follows these direct links to their end. Problems are printed and do
 * not stop the search.
 */
#include "References.h"

#include <algorithm>
#include <iostream>
#include <string_view>

#include "engine/scenefile/SceneText.h"

using namespace engine;

namespace {

constexpr std::string_view assetKinds[] = {".png",    ".jpg",  ".object", ".mesh", ".material",
                                           ".shader", ".anim", ".wav",    ".ogg",  ".font",
                                           ".ttf",    ".otf",  ".bytes"};

// The text must be longer than the ending, so a bare ".png" is no file name.
bool EndsLikeAsset(std::string_view text) {
    return std::any_of(std::begin(assetKinds), std::end(assetKinds), [&](std::string_view kind) {
        return text.size() > kind.size() && text.ends_with(kind);
    });
}

void Collect(const SceneValue& value, std::set<std::string>& found) {
    // A text with a space is taken for prose, even if it ends like a file.
    if (EndsLikeAsset(value.text) && value.text.find(' ') == std::string::npos) found.insert(value.text);
    for (const SceneItem& item : value.items) Collect(item.value, found);
}

void Collect(const SceneNode& node, std::set<std::string>& found) {
    // A node made from a template names it without the extension, so that is added to match the
    // file's name.
    if (!node.templateName.empty()) found.insert(node.templateName + ".object");
    for (const SceneItem& item : node.items) Collect(item.value, found);
    for (const SceneNode& child : node.children) Collect(child, found);
}

// Only these kinds of file are parsed; for others the result is empty. After a problem, whatever
// the parser still returned is used.
std::set<std::string> ReferencesIn(const std::string& name, const std::string& text) {
    std::set<std::string> found;
    std::vector<SceneProblem> problems;
    if (name.ends_with(".scene") || name.ends_with(".object")) {
        for (const SceneNode& node : ParseSceneText(text, problems)) Collect(node, found);
    } else if (name.ends_with(".mesh") || name.ends_with(".material") || name.ends_with(".anim")) {
        for (const SceneItem& item : ParseStyleText(text, problems)) Collect(item.value, found);
    }
    for (const SceneProblem& problem : problems)
        std::cerr << name << ":" << problem.line << ": " << problem.text << "\n";
    return found;
}

// The bundle that a reference leads to; empty when it needs no other one.
std::string FindTarget(const Content& content, const std::string& from, const std::string& file,
                       const std::string& reference) {
    // A reference such as "ui:icon.png" names its bundle, and only that one is searched. If the
    // bundle or the file in it is missing, control falls through to the message at the end.
    const size_t colon = reference.find(':');
    if (colon != std::string::npos) {
        const auto bundle = content.bundles.find(reference.substr(0, colon));
        if (bundle != content.bundles.end() && bundle->second.contains(reference.substr(colon + 1)))
            return bundle->first == from ? "" : bundle->first;
    } else {
        // The bundle's own files and the built-in resources go first, so a file of the same name
        // elsewhere adds no dependency and no warning.
        if (content.bundles.at(from).contains(reference) || content.resources.contains(reference)) return "";
        std::vector<std::string> owners;
        for (const auto& [bundle, files] : content.bundles)
            if (files.contains(reference)) owners.push_back(bundle);
        if (owners.size() > 1)
            std::cerr << from << ", " << file << ": " << reference << " lies in " << owners[0] << " and in "
                      << owners[1] << "; name the bundle as in " << owners[0] << ":" << reference << "\n";
        // With several owners the first one is used, after the warning.
        if (!owners.empty()) return owners[0];
    }
    std::cerr << from << ", " << file << ": there is no " << reference << "\n";
    return "";
}

}  // namespace

// Bundles that need no other have no entry in the result, so a caller has to take a missing key as
// an empty set.
std::map<std::string, std::set<std::string>> FindDependencies(const Content& content) {
    std::map<std::string, std::set<std::string>> direct;
    for (const auto& [bundle, files] : content.bundles)
        for (const auto& [name, bytes] : files)
            for (const std::string& reference : ReferencesIn(name, bytes))
                if (std::string target = FindTarget(content, bundle, name, reference); !target.empty())
                    direct[bundle].insert(std::move(target));

    std::map<std::string, std::set<std::string>> all;
    for (const auto& [bundle, first] : direct) {
        std::set<std::string>& reached = all[bundle];
        std::vector<std::string> next(first.begin(), first.end());
        while (!next.empty()) {
            const std::string name = next.back();
            next.pop_back();
            // Keeps circles from running forever and a bundle from depending on itself. With a to
            // b, b to c and c to a, the search from a reaches b, then c, then skips a: the result
            // is b and c.
            if (name == bundle || !reached.insert(name).second) continue;
            if (const auto further = direct.find(name); further != direct.end())
                next.insert(next.end(), further->second.begin(), further->second.end());
        }
    }
    return all;
}
