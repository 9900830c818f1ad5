#pragma once

#include <string>

// Draws a picture that fits the name: a tile with a shape and initials, a portrait, a frame or a landscape,
// as the bundle wants it. The same names give the same bytes.
std::string MakeIcon(const std::string& bundle, const std::string& name);
