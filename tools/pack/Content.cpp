#include "Content.h"

#include "engine/text/Utf.h"

static std::map<std::string, FolderConverter::Convert>& Converters() {
    static std::map<std::string, FolderConverter::Convert> converters;  // registered by static constructors
    return converters;
}

FolderConverter::FolderConverter(std::string folder, Convert convert) {
    Converters().emplace(std::move(folder), std::move(convert));
}

const std::map<std::string, FolderConverter::Convert>& FolderConverter::All() { return Converters(); }

std::string Content::BundleName(const std::string& folder) {
    return folder.starts_with("level/") ? folder : engine::ToLower(folder);
}
