#pragma once

#include <cstdint>
#include <string>

#include "engine/render/Picture.h"

// What the person who runs the tests asks of them, by variables: SEED=7 PICTURES=/tmp build/release/play_tests

int32_t Setting(const char* name, int32_t usual);

// What the window shows. With PICTURES set to a folder it is kept there, too, to be looked at.
engine::Picture TakePicture(const std::string& name);
