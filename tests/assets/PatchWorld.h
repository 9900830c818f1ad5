#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "content/ContentServer.h"
#include "engine/Testing.h"
#include "engine/world/Routine.h"

// A small content, packed and offered by a server of its own. The game finds the server; its cache is empty.
class PatchWorld : public ::testing::Test {
protected:
    using Sources = std::map<std::string, std::string>;  // by path below content/

    PatchWorld();
    ~PatchWorld() override;

    void Pack(const Sources& sources);      // in place of what was offered before
    void Serve(const std::string& packed);  // another folder of the packer
    std::string CachedFile(
        const std::string& bundle) const;  // empty unless the bundle is there, whole and sound

    void BeginProgram();  // with an empty cache
    // Runs frames until it is so; false when that takes too long. A frame is that long while a download is under way.
    bool RunUntil(const std::function<bool()>& isSo, float downloadSeconds = 0.001f);
    // All steps of a start that concern content, in the order of the game's own.
    void BeginStart();
    bool IsStarted();
    // A start of the program from anew, with the cache as it is, through to its end.
    bool StartAgain();

    engine::TestWorld world;
    std::string folder;
    std::string packedFolder;
    std::unique_ptr<ContentServer> server;
    engine::Routine start;
};
