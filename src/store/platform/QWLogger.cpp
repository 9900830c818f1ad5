#include "store/platform/QWLogger.h"

#include "core/NotBuilt.h"

void QWLogger::SendFirstInteraction(const std::string&) { NotBuilt(); }
void QWLogger::SendCustomPlayProgress(AppStep) { NotBuilt(); }
void QWLogger::Battle(int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }
void QWLogger::SendCustomTutorialEvent(int32_t, int32_t, const std::string&) { NotBuilt(); }
void QWLogger::SendAchievement(int32_t, int32_t) { NotBuilt(); }
void QWLogger::LevelUp(int32_t) { NotBuilt(); }
