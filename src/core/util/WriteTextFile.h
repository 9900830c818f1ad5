#pragma once

#include <string>
#include <vector>

#include "core/Game.h"

// Where developer logs would be written to files; the shipped game writes none.
struct WriteTextFile {
    static void WriteLines(const std::string& /*_path*/, const std::vector<std::string>& /*_texts*/) {}
    static void WriteText(const std::string& /*_path*/, const std::string& /*_text*/) {}
};
