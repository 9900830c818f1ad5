#pragma once

#include <string>

#include "Synth.h"

std::string ToWav(const Samples& samples);  // one channel
std::string ToOgg(const Stereo& samples);
