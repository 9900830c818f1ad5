#include "Content.h"
#include "data/DataBuilder.h"

// The static game data, each kind in a bundle of its own.

static void Add(Content& content, const std::string& bundle, DataBuilder::Files files) {
    content.bundles[bundle].merge(files);
}

static const FolderConverter tables{"tables", [](const std::string& folder, Content& content) {
                                        Add(content, "gamebindata", DataBuilder::BuildTables(folder));
                                    }};
static const FolderConverter animSyncs{"animsync", [](const std::string& folder, Content& content) {
                                           Add(content, "animsyncdata", DataBuilder::BuildAnimSyncs(folder));
                                       }};
static const FolderConverter projectiles{"projectiles", [](const std::string& folder, Content& content) {
                                             Add(content, "projectileinfodata",
                                                 DataBuilder::BuildProjectiles(folder));
                                         }};
