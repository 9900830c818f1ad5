#include "assets/AssetDataMgr.h"

#include "core/NotBuilt.h"

void AssetDataMgr::SetGoldCoin(int32_t) { NotBuilt(); }

void AssetDataMgr::SetGoldBar(int32_t) { NotBuilt(); }

void AssetDataMgr::SetDiamond(int32_t) { NotBuilt(); }

void AssetDataMgr::SetStamina(int32_t) { NotBuilt(); }

void AssetDataMgr::Test() { NotBuilt(); }

void AssetDataMgr::ReleaseInstance() {}
