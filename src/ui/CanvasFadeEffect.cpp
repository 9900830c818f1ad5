/*
 * Registers the component with its three fade times as fields. The methods pass straight to
 * NotBuilt and keep no callback, and IsRunning answers false.
 */
#include "ui/CanvasFadeEffect.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(CanvasFadeEffect, Component, FIELDS(fadeInTransTime, fixedTime, fadeOutTransTime))

void CanvasFadeEffect::SetCallback(const Callback<void()>&, const Callback<void()>&) { NotBuilt(); }

void CanvasFadeEffect::StartFadeProcess() { NotBuilt(); }

bool CanvasFadeEffect::IsRunning() {
    NotBuilt();
    return false;
}

void CanvasFadeEffect::StopFadeProcess() { NotBuilt(); }

void CanvasFadeEffect::ForceOut() { NotBuilt(); }
