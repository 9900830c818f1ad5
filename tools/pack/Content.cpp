#include "Content.h"

#include <algorithm>

static std::map<std::string, FolderConverter::Convert>& Converters() {
    static std::map<std::string, FolderConverter::Convert> converters;  // registered by static constructors
    return converters;
}

FolderConverter::FolderConverter(std::string folder, Convert convert) {
    Converters().emplace(std::move(folder), std::move(convert));
}

const std::map<std::string, FolderConverter::Convert>& FolderConverter::All() { return Converters(); }

std::string Content::BundleName(std::string folder) {
    if (!folder.starts_with("level/"))
        std::transform(folder.begin(), folder.end(), folder.begin(),
                       [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; });
    return folder;
}
