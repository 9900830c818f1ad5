#pragma once

#include <string>

#include "core/managers/SingletonData.h"
#include "store/platform/PlatformTypes.h"

// Tells the analytics services how far players come.
class QWLogger : public SingletonData<QWLogger> {
public:
    void SendCustomTutorialEvent(int32_t tutorialID, int32_t step, const std::string& curTask);
    void SendPurchased(const std::string& type, const std::string& id, float fPrice, int32_t num);
    void SendSpentGem(int32_t spentGem, const std::string& id);
    void SendFirstInteraction(const std::string& action);
    void SendCustomPlayProgress(AppStep step);
    void SendAchievement(int32_t id, int32_t step);
    void LevelUp(int32_t level);
    void Battle(int32_t id, int32_t step, int32_t finishType, int32_t clear);
};
