#pragma once

#include "core/Game.h"
#include "engine/Component.h"

class Actor;

// The interface of a battle.
class BattleUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetAlarmMsg(const std::string& key);  // what a boss is about to do
    void ActiveBossNameBorad(const Ref<Actor>& boss, const std::string& nameKey, bool isActive);
};
