#include "core/BuildInfo.h"

#include "core/Settings.h"

std::string ReleaseInfo::cdnBaseUrl() {
    std::string address = Settings::Get("cdnBaseUrl");
    if (!address.ends_with('/')) address += '/';
    return address;
}
