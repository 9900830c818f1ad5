#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"

class SelfPoolObject;

// What is left of opening chests in a window of their own.
class CachaMgr : public SingletonData<CachaMgr> {
public:
    void OpenCachaWindow(GDE_RewardType rewardType, bool flag);

    bool isOneMore = false;
    bool isShopCacha = false;
    std::vector<int32_t> tempGachaList;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    void OnChangeSceneBegin();

    Shared<SelfPoolObject> _pool;
};
