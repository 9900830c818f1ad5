#include "store/shop/CachaMgr.h"

#include "core/managers/GameMgr.h"
#include "core/pools/SelfPoolObject.h"
#include "store/shop/ShopMgr.h"

bool CachaMgr::InitInstance() {
    _pool = MakeShared<SelfPoolObject>();
    GameMgr::eventChangeSceneBegin.Add(Bind<&CachaMgr::OnChangeSceneBegin>(Self()));
    return true;
}

void CachaMgr::ReleaseInstance() {
    tempGachaList.clear();
    OnChangeSceneBegin();
    _pool = nullptr;
    GameMgr::eventChangeSceneBegin.Remove(Bind<&CachaMgr::OnChangeSceneBegin>(Self()));
}

void CachaMgr::OnChangeSceneBegin() {
    if (_pool) _pool->Release();
}

void CachaMgr::OpenCachaWindow(GDE_RewardType, bool) { ShopMgr::Instance()->ClearProductInfo(); }
