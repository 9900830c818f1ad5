#include "data/DataFiles.h"

#include "engine/Log.h"

namespace {

DataFiles::Source& CurrentSource() {
    static DataFiles::Source source;
    return source;
}

void LogRefused(std::string_view name) { Log::Error("refused as a file name: " + std::string(name)); }

}  // namespace

void DataFiles::SetSource(Source source) { CurrentSource() = std::move(source); }

std::optional<std::string> DataFiles::Read(AssetBundleType bundle, std::string_view name) {
    if (!IsFileName(name)) {
        LogRefused(name);
        return std::nullopt;
    }
    const Source& source = CurrentSource();
    return source ? source(bundle, std::string(name)) : std::nullopt;
}

bool DataFiles::IsFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of(std::string_view("/\\:\0", 4)) == name.npos;
}

void DataFiles::ClearUnlessFileName(std::string& name) {
    if (name.empty() || IsFileName(name)) return;
    LogRefused(name);
    name.clear();
}
