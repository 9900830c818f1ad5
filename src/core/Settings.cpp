#include "core/Settings.h"

#include <optional>

#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/text/Utf.h"

namespace {

// The value of a line `name = value`, if it has that name.
std::optional<std::string> ValueOf(std::string_view line, std::string_view name) {
    const size_t equals = line.find('=');
    if (equals == std::string_view::npos || Trimmed(line.substr(0, equals)) != name) return {};
    return std::string(Trimmed(line.substr(equals + 1)));
}

}  // namespace

std::string Settings::Get(std::string_view name, std::string_view otherwise) {
    for (const std::string& argument : Device::Get().arguments)
        if (argument.starts_with("--"))
            if (const auto value = ValueOf(std::string_view(argument).substr(2), name)) return *value;

    if (const Ref<DataAsset> file = Resources::Load<DataAsset>("settings.txt")) {
        std::string_view text = file->bytes;
        while (!text.empty()) {
            const size_t end = text.find('\n');
            if (const auto value = ValueOf(text.substr(0, end), name)) return *value;
            text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
        }
    }
    return std::string(otherwise);
}
