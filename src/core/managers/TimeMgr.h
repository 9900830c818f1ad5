#pragma once

#include "battle/hud/HudTypes.h"
#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"

DESCRIBED_ENUM(BattleTimeScaleType, int32_t, x1 = 0, x2, End)

// The time of battles.
class TimeMgr : public SingletonData<TimeMgr> {
public:
    inline static StaticEvent<BattleTimeScaleType, float> eventChangedBattleTimeScale;

    float GetDeltaTime() const;  // game time of this frame, in seconds
    float GetTime() const;       // game time since the start
    float GetBattleTimeScale(AutoBattleType /*autotype*/) const { return 1; }
    void DoNextScale() {}

protected:
    void ReleaseInstance() override { eventChangedBattleTimeScale.Clear(); }
};
