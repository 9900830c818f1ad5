#include "store/platform/QWLogger.h"

#include "battle/flow/BattleFinishType.h"
#include "engine/platform/Preferences.h"
#include "store/platform/AnalyticsServices.h"
#include "store/platform/PlatformSDKMgr.h"

constexpr int32_t underWay = 1;
constexpr int32_t done = 2;

void QWLogger::SendCustomTutorialEvent(int32_t tutorialID, int32_t step, const std::string& curTask) {
    if (step == underWay) {
        _params.clear();
        if (!curTask.empty()) _params["Task"] = curTask;
    }
    if (step == done && _useFBAppEvent) PlatformSDKMgr::Instance()->LogCompletedTutorial(tutorialID);
}

void QWLogger::SendPurchased(const std::string& type, const std::string& id, float, int32_t num) {
    if (_useFBAppEvent) PlatformSDKMgr::Instance()->LogPurchased(type, id, num);
    AnalyticsServices::TrackRichEvent("af_purchase", {{"product_id", id}});
}

void QWLogger::SendSpentGem(int32_t spentGem, const std::string& id) {
    if (_useFBAppEvent) PlatformSDKMgr::Instance()->LogSpentGem(spentGem, id);
}

void QWLogger::SendFirstInteraction(const std::string&) {
    if (Preferences::GetInt("FirstAfterInstall", 1) == 1) Preferences::SetInt("FirstAfterInstall", 0);
}

void QWLogger::SendAchievement(int32_t id, int32_t step) {
    if (step == done && _useFBAppEvent) PlatformSDKMgr::Instance()->LogAchieve(id);
}

void QWLogger::LevelUp(int32_t level) {
    if (_useFBAppEvent) PlatformSDKMgr::Instance()->LogLevel(level);
}

void QWLogger::Battle(int32_t id, int32_t step, int32_t finishType, int32_t clear) {
    if (step == done && _useFBAppEvent)
        PlatformSDKMgr::Instance()->LogPlayMap(clear, std::to_string(id), "FinishMap",
                                               EnumText(static_cast<BattleFinishType>(finishType)));
}
