#include "core/BuildInfo.h"

#include "core/Settings.h"

std::string ReleaseInfo::cdnBaseUrl() { return Settings::Get("cdnBaseUrl"); }
