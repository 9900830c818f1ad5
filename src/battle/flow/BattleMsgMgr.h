#pragma once

#include <string>

#include "core/SingletonComponent.h"
#include "engine/StaticEvent.h"

// The dialogue lines that a sector brings up while the battle goes on.
class BattleMsgMgr : public SingletonComponent<BattleMsgMgr> {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<std::string, std::string> eventBattleMsg;  // text key, portrait

    void EndSector();  // the lines still waiting are dropped
};
