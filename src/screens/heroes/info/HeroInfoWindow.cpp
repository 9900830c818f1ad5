#include "screens/heroes/info/HeroInfoWindow.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(HeroInfoWindow, MainWindow, FIELDS())

Routine HeroInfoWindow::OnProcess_Open() { co_await NextFrame(); }
Routine HeroInfoWindow::OnProcess_Close() { co_await NextFrame(); }
void HeroInfoWindow::OnEscapeProcess() { MainWindow::OnEscapeProcess(); }
void HeroInfoWindow::OnEnable() {}
void HeroInfoWindow::Refresh() { NotBuilt(); }
void HeroInfoWindow::FocusActor(const Ref<LobbyActor>&) { NotBuilt(); }
void HeroInfoWindow::ShowMenu(bool) { NotBuilt(); }
void HeroInfoWindow::ShowFullMenu(bool) { NotBuilt(); }
void HeroInfoWindow::ForceHideStatus() { NotBuilt(); }
