#pragma once

#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"

// The numbers of the patch test scene.
class AssetDataMgr : public SingletonData<AssetDataMgr> {
public:
    int32_t goldCoin() const { return _goldCoin; }
    int32_t goldBar() const { return _goldBar; }
    int32_t diamond() const { return _diamond; }
    int32_t stamina() const { return _stamina; }
    // Store a new value and announce it; an equal one changes nothing.
    void SetGoldCoin(int32_t value);
    void SetGoldBar(int32_t value);
    void SetDiamond(int32_t value);
    void SetStamina(int32_t value);
    void Test();

    inline static StaticEvent<int32_t> eventChangedGoldCoin;
    inline static StaticEvent<int32_t> eventChangedGoldBar;
    inline static StaticEvent<int32_t> eventChangedDiamond;
    inline static StaticEvent<int32_t> eventChangedStamina;

protected:
    void ReleaseInstance() override;

private:
    int32_t _goldCoin = 0;
    int32_t _goldBar = 0;
    int32_t _diamond = 0;
    int32_t _stamina = 0;
};
