#pragma once

#include <string>

// Short sounds by the words in their names: clicks, swings, hits, spells, falls, little signals.
std::string MakeSound(const std::string& name);  // a ".wav" file
std::string MakeSoundOgg(const std::string& name);
