#include "Tables.h"

#include <stdexcept>

#include "data/DataBuilder.h"
#include "data/DataFiles.h"

Tables::Tables(const std::string& folder) {
    DataFiles::SetSource(DataBuilder::BuildTables(folder));
    const bool isRead = Initialize();
    DataFiles::SetSource(nullptr);
    if (!isRead) throw std::runtime_error(initInstanceError);
}
