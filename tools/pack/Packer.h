#pragma once

#include <string>
#include <vector>

#include "Content.h"
#include "PatchListWriter.h"

// Turns the folder content/ into what the game loads:
//
//     <out>/resources.pak                                       the built-in resources
//     <out>/server/Bundle/Cinderhold/Real/Android/1_0_34/       what a content server offers: "config.json",
//                                                               the patch list, a folder for each bundle
//
// The same content gives the same bytes, and bundles that did not change keep their files.
class Packer {
public:
    Packer(std::string contentFolder, std::string outFolder)
        : source(std::move(contentFolder)), out(std::move(outFolder)) {}

    // False when nothing had changed since the last time. Throws what keeps it from packing.
    bool Run();

    static constexpr const char* releaseFolder = "Bundle/Cinderhold/Real/Android/1_0_34/";

private:
    std::string Stamp() const;  // changes with every file of the content, and with the packer
    Content Gather() const;
    void GatherBundles(Content& content) const;
    void Write(const Content& content) const;
    PackedBundle WriteBundle(const std::string& name, const Content::Files& files) const;
    void DeleteAllBut(const std::vector<PackedBundle>& bundles) const;

    const std::string source;
    const std::string out;
};
