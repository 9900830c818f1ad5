/*
 * Derives two texts from what the platform layer reports about the device: a hashed identifier and
 * a readable model name. Each call works them out afresh, and neither depends on the other.
 */
#include "core/util/Helper_Device.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "core/util/Crypt.h"
#include "engine/platform/Device.h"

// By the text with which the hardware calls itself.
static constexpr std::pair<std::string_view, std::string_view> models[] = {
    {"iPod5,1", "iPod Touch 5"},     {"iPod7,1", "iPod Touch 6"},    {"iPhone3,1", "iPhone 4"},
    {"iPhone3,2", "iPhone 4"},       {"iPhone3,3", "iPhone 4"},      {"iPhone4,1", "iPhone 4s"},
    {"iPhone5,1", "iPhone 5"},       {"iPhone5,2", "iPhone 5"},      {"iPhone5,3", "iPhone 5c"},
    {"iPhone5,4", "iPhone 5c"},      {"iPhone6,1", "iPhone 5s"},     {"iPhone6,2", "iPhone 5s"},
    {"iPhone7,2", "iPhone 6"},       {"iPhone7,1", "iPhone 6 Plus"}, {"iPhone8,1", "iPhone 6s"},
    {"iPhone8,2", "iPhone 6s Plus"}, {"iPad2,1", "iPad 2"},          {"iPad2,2", "iPad 2"},
    {"iPad2,3", "iPad 2"},           {"iPad2,4", "iPad 2"},          {"iPad3,1", "iPad 3"},
    {"iPad3,2", "iPad 3"},           {"iPad3,3", "iPad 3"},          {"iPad3,4", "iPad 4"},
    {"iPad3,5", "iPad 4"},           {"iPad3,6", "iPad 4"},          {"iPad4,1", "iPad Air"},
    {"iPad4,2", "iPad Air"},         {"iPad4,3", "iPad Air"},        {"iPad5,3", "iPad Air 2"},
    {"iPad5,4", "iPad Air 2"},       {"iPad2,5", "iPad Mini"},       {"iPad2,6", "iPad Mini"},
    {"iPad2,7", "iPad Mini"},        {"iPad4,4", "iPad Mini 2"},     {"iPad4,5", "iPad Mini 2"},
    {"iPad4,6", "iPad Mini 2"},      {"iPad4,7", "iPad Mini 3"},     {"iPad4,8", "iPad Mini 3"},
    {"iPad4,9", "iPad Mini 3"},      {"iPad5,1", "iPad Mini 4"},     {"iPad5,2", "iPad Mini 4"},
    {"AppleTV5,3", "Apple TV"},
};

// The same device identifier gives the same hash each time, so services can recognise the device
// again. Another hash or input here would change the identifier for all of them.
std::string Helper_Device::GetServiceId() { return Crypt::EncodeSha256(Device::GetId()); }

std::string Helper_Device::GetIOSModelName() {
    const std::string& id = Device::Get().model;
    // Compares the whole text, case included, row by row: "iPhone7,2" gives "iPhone 6", while
    // "iPhone7,1" gives "iPhone 6 Plus".
    const auto* const found =
        std::ranges::find_if(models, [&](const auto& model) { return model.first == id; });
    // A model without a row in the table ends here as well, so a new Apple device stays empty
    // until it is added.
    return found == std::end(models) ? std::string() : std::string(found->second);
}
