#include "assets/AssetDataMgr.h"

static void Store(int32_t& stored, int32_t value, const StaticEvent<int32_t>& event) {
    if (stored == value) return;
    stored = value;
    event.Raise(value);
}

void AssetDataMgr::SetGoldCoin(int32_t value) { Store(_goldCoin, value, eventChangedGoldCoin); }
void AssetDataMgr::SetGoldBar(int32_t value) { Store(_goldBar, value, eventChangedGoldBar); }
void AssetDataMgr::SetDiamond(int32_t value) { Store(_diamond, value, eventChangedDiamond); }
void AssetDataMgr::SetStamina(int32_t value) { Store(_stamina, value, eventChangedStamina); }

void AssetDataMgr::Test() {
    SetGoldCoin(1000);
    SetGoldBar(10);
    SetDiamond(5);
    SetStamina(50);
}

void AssetDataMgr::ReleaseInstance() {
    eventChangedGoldCoin.Clear();
    eventChangedGoldBar.Clear();
    eventChangedDiamond.Clear();
    eventChangedStamina.Clear();
}
