#pragma once

#include <string>

#include "core/Game.h"
#include "core/util/OrderedMap.h"
#include "engine/world/Routine.h"

// The cache of downloaded bundles on the disk.
struct BundleStorageHandler {
    // Folder names with their full paths.
    using Folders = OrderedMap<std::string, std::string>;

    // False while there is no valid patch list.
    static bool Exist(const std::string& name, int32_t size);
    static bool ExistInStorage(const std::string& name, int32_t size);

    // Deletes the folders of bundles that the patch list no longer names, unless it is the list of the last
    // time.
    static Routine DeleteUnusedBundles();
    static void GetExistInTempCache(Folders& result);
    static Routine DeleteUnusedBundleDirectory(Folders folders);

    // For the backups of other platforms.
    static void SetNoBackup(const std::string&) {}
    static void SetNoBackupFlag(const std::string&) {}
};
