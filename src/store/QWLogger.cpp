#include "store/QWLogger.h"

#include "core/NotBuilt.h"

void QWLogger::SendCustomTutorialEvent(int32_t, int32_t, const std::string&) { NotBuilt(); }

void QWLogger::SendPurchased(const std::string&, const std::string&, float, int32_t) { NotBuilt(); }

void QWLogger::SendSpentGem(int32_t, const std::string&) { NotBuilt(); }

void QWLogger::SendFirstInteraction(const std::string&) { NotBuilt(); }

void QWLogger::SendCustomPlayProgress(AppStep) { NotBuilt(); }

void QWLogger::SendAchievement(int32_t, int32_t) { NotBuilt(); }

void QWLogger::LevelUp(int32_t) { NotBuilt(); }

void QWLogger::Battle(int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }
