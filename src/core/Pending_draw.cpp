#include "core/NotBuilt.h"
#include "presentation/ScreenPostEffectController.h"

void ScreenPostEffectController::Init(const Ref<Camera>&) { NotBuilt(); }
void ScreenPostEffectController::Clear() { NotBuilt(); }
