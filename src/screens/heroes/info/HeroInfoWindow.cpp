#include "screens/heroes/info/HeroInfoWindow.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(HeroInfoWindow, Component, FIELDS())

void HeroInfoWindow::Refresh() { NotBuilt(); }
void HeroInfoWindow::FocusActor(const Ref<LobbyActor>&) { NotBuilt(); }
