#include "battle/hud/BattleUI.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleUI, Component, FIELDS())

void BattleUI::SetAlarmMsg(const std::string&) { NotBuilt(); }

void BattleUI::ActiveBossNameBorad(const Ref<Actor>&, const std::string&, bool) { NotBuilt(); }

void BattleUI::BattleTime(int32_t) { NotBuilt(); }

void BattleUI::ReStart() { NotBuilt(); }
void BattleUI::SetHideObject(bool) { NotBuilt(); }
Routine BattleUI::HideBattleUI(bool) { co_return; }
void BattleUI::SetKeyboardUI(bool) { NotBuilt(); }
