#pragma once

#include <map>
#include <string>

// The text files of content/standins/ from which figures, effects and the like are made: `{name}`, `{color}`
// and other words in them are filled in. Sizes and times in them are for a length of 1.
class Prototypes {
public:
    using Words = std::map<std::string, std::string>;
    using Files = std::map<std::string, std::string>;

    explicit Prototypes(std::string folder) : folder(std::move(folder)) {}

    // All files "<path>.*" under the new name. {name} and the colours {color}, {trim}, {dark}, {skin}, {hair},
    // {sleeve}, {belly} and {metal} follow from the name unless they are given. Throws when there is no such file.
    Files Make(const std::string& path, const std::string& name, Words words = {}, float scale = 1) const;
    // The clip of that state; bones that it does not move stand as in "rest.anim".
    std::string MakeClip(const std::string& path, const std::string& state, float seconds, float scale) const;
    // The files "<kind>/<name>.parts" of the names in the text, one after the other.
    std::string Join(const std::string& kind, const std::string& names) const;
    // The file of that folder whose name is the longest beginning of the text; else `otherwise`. A file may
    // have several such names: "stun+break_loop.anim".
    std::string Choose(const std::string& kind, const std::string& text, const std::string& otherwise) const;
    std::string ScoreOf(const std::string& music) const;  // the yard's for music that has none of its own

private:
    const std::string folder;
};
