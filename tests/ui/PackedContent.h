#pragma once

#include <map>
#include <string>
#include <vector>

// A small sample world of its own, packed and found as if the player had downloaded it.
//
//     static const PackedContent packed({{"texts/Start.txt", "hello | Hello"}}, {"resources/Localize"});
//     packed.Use();                                                              in each test
class PackedContent {
public:
    // Files by their path below content/, and folders that are taken over from there.
    explicit PackedContent(const std::map<std::string, std::string>& files,
                           const std::vector<std::string>& folders);
    ~PackedContent();
    PackedContent(const PackedContent&) = delete;

    void Use() const;

private:
    std::string folder;
};
