#include "store/platform/AnalyticsServices.h"

#include "engine/platform/Log.h"
#include "engine/text/Format.h"

static void WriteLine(std::string line, const AnalyticsServices::Parameters& parameters) {
    for (const auto& [name, value] : parameters) line += " " + name + "='" + value + "'";
    Log::Info(line);
}

void AnalyticsServices::LogAppEvent(const std::string& name, float valueToSum, const Parameters& parameters) {
    WriteLine("[AppEvent] " + name + " " + FormatFloat(valueToSum), parameters);
}

void AnalyticsServices::InitAttribution(const std::string& developerKey, const std::string& appId,
                                        const std::string& receiver) {
    WriteLine("[Attribution] start",
              {{"app", appId}, {"receiver", receiver}, {"key", developerKey.empty() ? "none" : "set"}});
}

void AnalyticsServices::TrackRichEvent(const std::string& name, const Parameters& parameters) {
    WriteLine("[Attribution] " + name, parameters);
}
