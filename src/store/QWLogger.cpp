#include "store/QWLogger.h"

#include "core/NotBuilt.h"

void QWLogger::SendFirstInteraction(const std::string&) { NotBuilt(); }
void QWLogger::SendCustomPlayProgress(AppStep) { NotBuilt(); }
void QWLogger::Battle(int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }
