#include "core/LoadTask_GameInitialize.h"

#include "core/NotBuilt.h"

Routine LoadTask_GameInitialize::OnProcess() {
    NotBuilt();
    OnTaskDone();
    co_return;
}
