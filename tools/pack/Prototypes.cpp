/*
 * Makes scene objects, clips and other texts from template files in one folder. Make fills in the
 * words, parses the result, scales its lengths and writes it back as text; MakeClip does the same
 * for times and positions of a clip, without words. Choose gives a path without an extension, the
 * form that Make and MakeClip take. A file that does not parse stops the work with an exception.
 */
#include "Prototypes.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "Painter.h"
#include "PatchListWriter.h"
#include "engine/platform/Files.h"
#include "engine/scenefile/SceneText.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// The hue comes from the checksum of the name, so a name keeps its colour from run to run.
// Saturation and brightness are the caller's, which lets colours of one name match.
std::string ColorOf(const std::string& name, float saturation, float brightness) {
    const Color color = Painter::FromHue(static_cast<float>(Crc32(name) % 360) / 360, saturation, brightness);
    char text[16];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", static_cast<int>(color.r * 255),
                  static_cast<int>(color.g * 255), static_cast<int>(color.b * 255));
    return text;
}

// Words are replaced in alphabetical order. A {color} inside the value of "trim" arrives after
// color has had its turn, so it stays until a second pass.
std::string Fill(std::string text, const Prototypes::Words& words) {
    for (const auto& [word, value] : words) text = Replaced(text, "{" + word + "}", value);
    return text;
}

// Scales the numbers at the ends of the tree and rounds them to thousandths: 0.1234 times 2
// becomes 0.247. A value without items has to start with a number, or std::stof throws.
void Scale(SceneValue& value, float scale) {
    if (value.items.empty())
        value.text = FormatNumber(std::round(std::stof(value.text) * scale * 1000) / 1000);
    for (SceneItem& item : value.items) Scale(item.value, scale);
}

// Everything that is a length in space.
void ScaleFields(SceneValue& value, float scale) {
    for (SceneItem& item : value.items) {
        if (item.name == "size" || item.name == "position" || item.name == "center")
            Scale(item.value, scale);
        else
            ScaleFields(item.value, scale);
    }
}

void ScaleObject(SceneNode& node, float scale) {
    for (SceneItem& item : node.items) {
        // An unnamed item in square brackets holds the placement. Only its first three entries are
        // lengths; any further ones keep their value.
        const bool isPlacement = item.name.empty() && item.value.bracket == '[';
        for (size_t i = 0; isPlacement && i < 3 && i < item.value.items.size(); ++i)
            Scale(item.value.items[i].value, scale);
        if (!isPlacement) ScaleFields(item.value, scale);
    }
    for (SceneNode& child : node.children) ScaleObject(child, scale);
}

void Check(const std::vector<SceneProblem>& problems, const std::string& file) {
    if (!problems.empty())
        throw std::runtime_error(file + ":" + std::to_string(problems[0].line) + ": " + problems[0].text);
}

std::string WriteFields(const std::vector<SceneItem>& fields) {
    std::string text;
    for (const SceneItem& field : fields) text += field.name + " = " + WriteSceneValue(field.value) + "\n";
    return text;
}

std::string Read(const fs::path& file) {
    std::optional<std::string> text = Files::ReadAnywhere(file);
    if (!text) throw std::runtime_error("there is no " + file.native());
    return std::move(*text);
}

std::vector<SceneItem> ReadFields(const std::string& file) {
    std::vector<SceneProblem> problems;
    std::vector<SceneItem> fields = ParseStyleText(Read(file), problems);
    Check(problems, file);
    return fields;
}

// Which value of which bone a track moves.
std::string TargetOf(const SceneItem& track) {
    std::string target;
    for (const SceneItem& part : track.value.items)
        if (part.name == "path" || part.name == "value") target += part.value.text;
    return target;
}

// A track already there wins over one from `others` with the same target.
void AddMissingTracks(std::vector<SceneItem>& tracks, const std::vector<SceneItem>& others) {
    for (const SceneItem& other : others)
        if (std::ranges::find(tracks, TargetOf(other), TargetOf) == tracks.end()) tracks.push_back(other);
}

}  // namespace

Prototypes::Files Prototypes::Make(const std::string& path, const std::string& name, Words words,
                                   float scale) const {
    // try_emplace leaves the caller's words alone. The digits after the name give other checksums
    // and so usually other hues, while metal and hair share the hue of color. Sleeve and belly
    // copy color and skin, so they have to come after those.
    words.try_emplace("name", name);
    words.try_emplace("color", ColorOf(name, 0.6f, 0.85f));
    words.try_emplace("dark", ColorOf(name + "2", 0.4f, 0.35f));
    words.try_emplace("trim", ColorOf(name + "4", 0.35f, 0.6f));
    words.try_emplace("metal", ColorOf(name, 0.28f, 0.72f));
    words.try_emplace("hair", ColorOf(name, 0.5f, 0.25f));
    words.try_emplace("skin", ColorOf(name + "3", 0.35f, 0.7f));
    words.try_emplace("sleeve", words["color"]);
    words.try_emplace("belly", words["skin"]);
    Files made;
    const fs::path wanted = fs::path(folder) / path;
    for (const fs::directory_entry& file : fs::directory_iterator(wanted.parent_path())) {
        // Compares names without the extension: for "a/b", both "b.object" and "b.anim" in folder
        // "a" are taken.
        if (file.path().stem() != wanted.filename()) continue;
        const std::string extension = file.path().extension();
        const std::string text = Fill(Fill(Read(file.path()), words), words);  // words may hold words
        std::vector<SceneProblem> problems;
        std::string& result = made[name + extension];
        if (extension == ".object") {
            std::vector<SceneNode> nodes = ParseSceneText(text, problems);
            // With scale 1 the numbers of an object are not touched, not even rounded.
            if (scale != 1)
                for (SceneNode& node : nodes) ScaleObject(node, scale);
            result = WriteSceneText(nodes);
        } else {
            std::vector<SceneItem> fields = ParseStyleText(text, problems);
            for (SceneItem& field : fields) ScaleFields(field.value, scale);
            result = WriteFields(fields);
        }
        Check(problems, file.path());
    }
    if (made.empty()) throw std::runtime_error("there is no " + wanted.native());
    return made;
}

std::string Prototypes::MakeClip(const std::string& path, const std::string& state, float seconds,
                                 float scale) const {
    // The file describes a clip of length 1. With seconds = 2, a key at 0.5 moves to 1 and the
    // length becomes 2.
    std::vector<SceneItem> fields = ReadFields(folder + "/" + path + ".anim");
    const std::vector<SceneItem> rest = ReadFields(folder + "/rest.anim");
    for (SceneItem& field : fields) {
        if (field.name == "length") Scale(field.value, seconds);
        if (field.name != "tracks") continue;
        // Has to come before the loop, so that the keys of the added tracks are scaled too. The
        // tracks must be the last field of "rest.anim".
        AddMissingTracks(field.value.items, rest.back().value.items);
        for (SceneItem& track : field.value.items) {
            bool isPosition = true;
            for (SceneItem& part : track.value.items) {
                // The "value" part has to stand before "keys" in a track, since the keys are
                // scaled by what is known when they are reached. Only positions are lengths; other
                // values keep their size.
                if (part.name == "value") isPosition = part.value.text == "Position";
                if (part.name != "keys") continue;
                for (SceneItem& key : part.value.items) {
                    // A key holds its time first and its value second; at() throws when one is too
                    // short.
                    Scale(key.value.items.at(0).value, seconds);
                    if (isPosition) Scale(key.value.items.at(1).value, scale);
                }
            }
        }
    }
    return "name = " + state + "\n" + WriteFields(fields);
}

std::string Prototypes::Join(const std::string& kind, const std::string& names) const {
    std::string all;
    std::istringstream words(names);
    // Names are separated by white space. A name given twice is read twice, and one without a file
    // throws.
    for (std::string name; words >> name;) all += Read(fs::path(folder) / kind / (name + ".parts"));
    return all;
}

std::string Prototypes::Choose(const std::string& kind, const std::string& text,
                               const std::string& otherwise) const {
    std::string best = otherwise;
    size_t longest = 0;
    for (const fs::directory_entry& file : fs::directory_iterator(folder + "/" + kind)) {
        std::istringstream beginnings(file.path().stem());
        for (std::string beginning; std::getline(beginnings, beginning, '+');) {
            // Only a longer match replaces the best one. For "stun_long", "stun" counts 4 and a
            // file "stun_l" would win with 6. Between equal lengths the order of the folder
            // decides, which is not fixed, so two files should not share a beginning.
            if (!text.starts_with(beginning) || beginning.size() <= longest) continue;
            longest = beginning.size();
            best = file.path().stem();
        }
    }
    return kind + "/" + best;
}

std::string Prototypes::ScoreOf(const std::string& music) const {
    return Read(fs::path(folder) / (Choose("music", music, "BGM_Lobby") + ".txt"));
}
