#include "core/Settings.h"

#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/text/Utf.h"

std::string Settings::Get(std::string_view name, std::string_view otherwise) {
    std::string result(otherwise);
    // A line `name = value` replaces what an earlier one said.
    const auto read = [&](std::string_view line) {
        const size_t equals = line.find('=');
        if (equals != std::string_view::npos && Trimmed(line.substr(0, equals)) == name)
            result = Trimmed(line.substr(equals + 1));
    };
    if (const Ref<DataAsset> file = Resources::Load<DataAsset>("settings.txt"))
        for (const std::string_view line : Split(file->bytes, '\n')) read(line);
    for (const std::string_view argument : Device::Get().arguments)
        if (argument.starts_with("--")) read(argument.substr(2));
    return result;
}
