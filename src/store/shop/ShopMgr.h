#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "store/platform/AccountRoleType.h"

namespace engine {
class Sprite;
}

struct GDS_Shop;
struct GDS_ShopGamble;

// What the shop sells now, how often each thing was bought, and the purchase in progress.
class ShopMgr : public SingletonComponent<ShopMgr> {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventChangedCategory;
    inline static StaticEvent<int32_t> eventRecvShopBuy;
    inline static StaticEvent<> eventChangedLimitItemInfo;

    // ---- The list ----

    void ShopListup();
    void InitAccountShopList(GDE_ShopCategoryType category);
    void FindShopCategoryList(GDE_ShopCategoryType category, DataRows<GDS_Shop>& list);
    DataRef<GDS_Shop> FindShopItem(int32_t id);
    void AddShopItem(int32_t id);
    void RemoveShopItem(int32_t id);
    int32_t GetShopScriptID(const std::string& productCode);  // 0 for an unknown one

    // ---- Purchase limits ----

    void AddLimitItemInfo(int32_t id, int32_t count, int32_t resetdate);
    void ClearLimitItemInfo();
    bool GetLimitItemCount(int32_t id, GDE_ShopCategoryType category, int32_t& count);
    bool GetLimitItemResetTime(int32_t id, GDE_ShopCategoryType category, int32_t& resetdate);
    bool CheckLimitGroupCount(int32_t groupId, int32_t& limit);
    void FindShopListByLimitGroupID(int32_t groupId, DataRows<GDS_Shop>& list);
    void OnChangeDay();

    // ---- The purchase in progress ----

    bool SetProductInfo(const DataRef<GDS_Shop>& row, int32_t eventTID, int32_t selectIndex, int32_t eventID);
    void TryBuyItem();
    void TryBuyShopGambleItem(const DataRef<GDS_ShopGamble>& row);
    void ClearProductInfo();
    DataRef<GDS_Shop> selectedShopItem() const { return _curScript; }
    DataRef<GDS_ShopGamble> selectedShopGambleItem() const { return _curShopGambleScript; }
    int32_t curProductID = 0;

    void OnChangedCategory();
    void OpenShop(GDE_ShopCategoryType category);  // for a player who is short of something
    GDE_ShopCategoryType categoryType = GDE_ShopCategoryType::Gem;
    std::string tempNickName;
    void SetAccountRoleType(AccountRoleType role) { _accountRoleType = role; }
    bool IsReviewAccount() const { return _accountRoleType == AccountRoleType::Role_IOSReview; }
    Ref<Sprite> GetIconSprite(GDE_RewardType goodsType, int32_t goodsId, const std::string& iconName);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    DataRef<GDS_Shop> _curScript;
    DataRef<GDS_ShopGamble> _curShopGambleScript;
    AccountRoleType _accountRoleType = AccountRoleType::Role_Normal;
};
