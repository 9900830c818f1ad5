#include "core/RestartApp.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(RestartApp, Component, FIELDS())

void RestartApp::OnStart() { NotBuilt(); }
