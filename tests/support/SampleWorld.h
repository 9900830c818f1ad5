#pragma once

#include <map>
#include <string>

#include "data/DataBuilder.h"

// The sample world's tables, animations and projectiles, built from content/ and handed to the game in place
// of its bundles, as long as this lives. A test that wants a table to be missing or damaged changes the files
// first.
//
//     SampleWorld world;
//     GameDB::Instance()->FindActor(1010)
class SampleWorld {
public:
    SampleWorld();
    ~SampleWorld();
    SampleWorld(const SampleWorld&) = delete;

    DataBuilder::Files tables;
    DataBuilder::Files animSyncs;
    DataBuilder::Files projectiles;
};
