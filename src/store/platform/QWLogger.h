#pragma once

#include <map>
#include <string>

#include "core/managers/SingletonData.h"
#include "store/platform/PlatformTypes.h"

// Tells the analytics services how far players come. Of the steps 0 (begun), 1 (under way) and 2 (done) only
// the last is sent.
class QWLogger : public SingletonData<QWLogger> {
public:
    void SendCustomTutorialEvent(int32_t tutorialID, int32_t step, const std::string& curTask);
    void SendPurchased(const std::string& type, const std::string& id, float fPrice, int32_t num);
    void SendSpentGem(int32_t spentGem, const std::string& id);
    void SendCustomEvent(const std::string& /*key*/,
                         const std::map<std::string, std::string>& /*parameters*/) {}
    void SendFirstInteraction(const std::string& action);
    void SendCustomPlayProgress(AppStep) {}
    void SendAchievement(int32_t id, int32_t step);
    void LevelUp(int32_t level);
    void Battle(int32_t id, int32_t step, int32_t finishType, int32_t clear);

    bool _useFBAppEvent = true;

private:
    std::map<std::string, std::string> _params;  // of the tutorial's task; never sent
};
