#include "Tables.h"

#include <stdexcept>

#include "data/DataBuilder.h"
#include "data/DataFiles.h"

Tables::Tables(const std::string& folder) {
    const DataBuilder::Files files = DataBuilder::BuildTables(folder);
    DataFiles::SetSource([&files](AssetBundleType, const std::string& name) -> std::optional<std::string> {
        const auto file = files.find(name + ".bytes");
        return file == files.end() ? std::nullopt : std::optional(file->second);
    });
    const bool isRead = Initialize();
    DataFiles::SetSource(nullptr);
    if (!isRead) throw std::runtime_error(initInstanceError);
}
