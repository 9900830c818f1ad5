#include "store/platform/PlatformSDKMgr.h"

#include "core/Settings.h"
#include "engine/text/Format.h"
#include "store/platform/AnalyticsServices.h"
#include "store/platform/FBAppEvents.h"

void PlatformSDKMgr::InitAttribution() {
    AnalyticsServices::InitAttribution(Settings::Get("attributionKey"), "com.quellwoodgames.cinderhold",
                                       GetName());
}

void PlatformSDKMgr::LogCompletedTutorial(int32_t id) {
    CustomLog("fb_mobile_tutorial_completion", static_cast<float>(id),
              {"fb_success", "1", "fb_content_id", std::to_string(id)});
}

void PlatformSDKMgr::LogLevel(int32_t newlevel) {
    CustomLog("fb_mobile_level_achieved", static_cast<float>(newlevel),
              {"fb_level", std::to_string(newlevel)});
}

void PlatformSDKMgr::LogAchieve(int32_t id) {
    CustomLog("fb_achievement", static_cast<float>(id), {"fb_description", std::to_string(id)});
}

void PlatformSDKMgr::LogPlayMap(int32_t grade, const std::string& mapType, const std::string& isFinishMap,
                                const std::string& finishType) {
    CustomLog("PlayMap", static_cast<float>(grade),
              {"fb_content_type", mapType, "fb_description",
               FormatText("finishMap:{0}, finishType:{1}", isFinishMap, finishType)});
}

void PlatformSDKMgr::LogSpentGem(int32_t num, const std::string& item) {
    if (UseFBLog()) FBAppEvents::SpentCoins(num, item);
}

void PlatformSDKMgr::CustomLog(const std::string& key, float value,
                               const std::vector<std::string>& pairParams) {
    if (UseFBLog()) FBAppEvents::CustomLog(key, value, pairParams);
}
