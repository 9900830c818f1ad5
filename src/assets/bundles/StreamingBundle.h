#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Lasting.h"
#include "engine/world/Routine.h"

namespace StreamingBundle {

// Knows which bundles ship with the program and need no download.
struct Handler {
    static Routine Init();  // looks for every bundle of the patch list, one a frame, if any can be there
    static bool IsStreamingBundle(const std::string& name);
    static void AddValidStreamingBundle(const std::string& name);
    static bool IsExistBundleInStreamingAsset(const std::string& name);

    inline static Lasting<std::vector<std::string>> validStreamingList;
};

}  // namespace StreamingBundle
