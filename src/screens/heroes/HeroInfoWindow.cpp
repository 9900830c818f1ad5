#include "screens/heroes/HeroInfoWindow.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(HeroInfoWindow, Component, FIELDS())

void HeroInfoWindow::Refresh() {
    NotBuilt();
}
