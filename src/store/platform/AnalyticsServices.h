#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/Game.h"

// The social network's app events and the attribution service. Nothing leaves the machine: each event is one line
// in the log.
struct AnalyticsServices {
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    static void LogAppEvent(const std::string& name, float valueToSum, const Parameters& parameters);

    // `receiver` names the scene object that would get the service's messages.
    static void InitAttribution(const std::string& developerKey, const std::string& appId,
                                const std::string& receiver);
    static void TrackRichEvent(const std::string& name, const Parameters& parameters);
};
