#pragma once

#include "core/Game.h"
#include "engine/Component.h"

class Actor;
class BattleStageActorSlotScroll;
class BossBreakBar;

// The interface of a battle.
class BattleUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetAlarmMsg(const std::string& key);  // what a boss is about to do
    void ActiveBossNameBorad(const Ref<Actor>& boss, const std::string& nameKey, bool isActive);
    void BattleTime(int32_t time);  // seconds played
    void ReStart();
    void SetHideObject(bool isHide);  // true brings the panels back
    Routine HideBattleUI(bool isHide);
    void SetKeyboardUI(bool isOn);

    Ref<BattleStageActorSlotScroll> battleStageActorGroup;
    Ref<BossBreakBar> bossBreak;
    std::vector<Ref<BossBreakBar>> kingTreasureBoss;  // one for each boss of a treasure map
};
