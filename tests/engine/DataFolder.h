#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/Files.h"
#include "engine/Testing.h"

// A fresh engine whose data folder is empty and goes with the test.
struct DataFolder {
    DataFolder() {
        std::string path = std::filesystem::temp_directory_path() / "data-XXXXXX";
        engine::Files::SetDataFolder(mkdtemp(path.data()));
    }
    ~DataFolder() {
        std::filesystem::remove_all(engine::Files::DataFolder());
        engine::Files::SetDataFolder("");
    }

    std::string operator/(const std::string& name) const { return engine::Files::DataFolder() + "/" + name; }

    engine::TestWorld world;
};
