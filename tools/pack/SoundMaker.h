#pragma once

#include <string>

// Short sounds by the words in their names: clicks, swings, hits, spells, falls, little signals.
std::string MakeSound(const std::string& name);  // a ".wav" file
std::string MakeSoundOgg(const std::string& name);
// A soft piece that can be repeated without a seam; "BGM_Victory..." and "BGM_Defeat..." are short ones.
std::string MakeMusic(const std::string& name);  // an ".ogg" file
