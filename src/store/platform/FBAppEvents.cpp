#include "store/platform/FBAppEvents.h"

#include "store/platform/AnalyticsServices.h"
#include "store/platform/SignInServices.h"

void FBAppEvents::SpentCoins(int32_t coins, const std::string& item) {
    CustomLog("fb_mobile_spent_credits", static_cast<float>(coins), {"fb_content_id", item});
}

void FBAppEvents::CustomLog(const std::string& key, float value, const std::vector<std::string>& pairParams) {
    if (!SignInServices::IsSocialReady()) return;
    AnalyticsServices::Parameters parameters;
    if (pairParams.size() % 2 == 0)
        for (size_t i = 0; i < pairParams.size(); i += 2)
            parameters.emplace_back(pairParams[i], pairParams[i + 1]);
    AnalyticsServices::LogAppEvent(key, value, parameters);
}
