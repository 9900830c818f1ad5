#pragma once

#include <map>
#include <string>

#include "core/managers/SingletonComponent.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "store/platform/AccountRoleType.h"

namespace engine {
class Sprite;
}

class ShopGambleItemInfo;
struct GDS_Shop;
struct GDS_ShopDailyGemPackage;
struct GDS_ShopGamble;
struct LimitItemInfo;

// What the shop sells now, how often each thing was bought, and the purchase in progress. The server decides
// about every purchase; the limits here only say what the screens offer.
class ShopMgr : public SingletonComponent<ShopMgr> {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<> eventChangedCategory;
    inline static StaticEvent<int32_t> eventRecvShopBuy;
    inline static StaticEvent<> eventChangedLimitItemInfo;  // or the list

    // ---- The list ----

    void ShopListup();
    // Leaves of each chain of rows that an account may buy only so often the first that is not sold out.
    void InitAccountShopList(GDE_ShopCategoryType category);
    void FindShopCategoryList(GDE_ShopCategoryType category, DataRows<GDS_Shop>& list);  // on sale now
    DataRef<GDS_Shop> FindShopItem(int32_t id) const;
    DataRef<GDS_Shop> FindShopItemToGoodsID(int32_t goodsId) const;
    DataRef<GDS_Shop> FindShopItemToGoodsID(GDE_RewardType type, int32_t goodsId) const;
    void AddShopItem(int32_t id);  // nothing for one that is listed
    void RemoveShopItem(int32_t id);
    // Also of a row that has left the list; 0 for an unknown code.
    int32_t GetShopScriptID(const std::string& productCode) const;
    bool FindShopDailyGemPackage(int32_t id, DataRef<GDS_ShopDailyGemPackage>& row) const;
    Ref<Sprite> GetIconSprite(GDE_RewardType goodsType, int32_t goodsId, const std::string& iconName) const;
    std::string GetIconPath(GDE_RewardType goodsType, int32_t goodsId) const;

    // ---- Purchase limits. Without an entry the questions answer false and 0. ----

    void AddLimitItemInfo(int32_t id, int32_t count, int32_t resetdate);
    void ResetLimitItemInfo(int32_t id, int32_t count, int64_t resetdate);
    void ClearLimitItemInfo() { _limitItemInfoDic.clear(); }
    bool GetLimitItemCount(int32_t id, GDE_ShopCategoryType category, int32_t& count) const;
    bool GetLimitItemResetTime(int32_t id, GDE_ShopCategoryType category, int32_t& resetdate) const;
    void CheckLimitGroupCount(int32_t groupId, int32_t& limit) const;
    void FindShopListByLimitGroupID(int32_t groupId, DataRows<GDS_Shop>& list) const;
    int32_t CountPurchases(int32_t id) const;
    int32_t CountGroupPurchases(int32_t groupId) const;
    void OnChangeDay();  // forgets the counts whose time has run out
    void CheckWeekRotationID();

    void AddFreeItemInfo(int32_t id, int32_t resetdate);
    void ClearFreeItemInfo() { _freeItemInfoDic.clear(); }
    bool GetFreeItemResetTime(int32_t id, int32_t& resetdate) const;

    // ---- The purchase in progress ----

    bool SetProductInfo(const DataRef<GDS_Shop>& row, int32_t eventTID, int32_t selectIndex, bool isEvent);
    void TryBuyItem();
    void TryBuyShopGambleItem(const DataRef<GDS_ShopGamble>& row);
    void ClearProductInfo();
    DataRef<GDS_Shop> selectedShopItem() const { return _curScript; }
    DataRef<GDS_ShopGamble> selectedShopGambleItem() const { return _curShopGambleScript; }
    int32_t curProductID = 0;  // 0: none
    std::string Payload;
    int32_t eventID = 0;
    int32_t eventTID = 0;
    int32_t selectIndex = 0;

    // ---- What the screens show ----

    void OnChangedCategory() { eventChangedCategory.Raise(); }
    void OpenShop(GDE_ShopCategoryType category);  // or turns the open one to that category
    GDE_ShopCategoryType categoryType = GDE_ShopCategoryType::Gem;
    std::string tempNickName;
    void SetAccountRoleType(AccountRoleType role) { _accountRoleType = role; }
    bool IsReviewAccount() const { return _accountRoleType == AccountRoleType::Role_IOSReview; }

    // ---- Buying through message boxes and from a changing list; no screen does ----

    void DoBuyItem(const DataRef<GDS_Shop>& row);
    void OnClickMessageBox_Success(bool ok);
    void OnClickMessageBox_Fail(bool ok);
    void OnClickMessageBox_OpenShop(bool ok);
    void ShopMessage_NotEnoughCurrency(GDE_PriceType priceType, int32_t price, const std::string& title,
                                       const std::string& icon);
    void TryRandomShop(const DataRef<GDS_ShopGamble>& row);
    void TryRandomShopBuy(const DataRef<GDS_ShopGamble>& row) { TryRandomShop(row); }
    bool TryRandomShopList() { return true; }
    void SetEventClickRandomShopItem(int32_t slot, const ShopGambleItemInfo&) {
        randomShopSelectedIndex = slot;
    }
    void TryShopList() {}
    void DoShopList(int32_t version, const DataRows<GDS_Shop>&) { ShopVersion = version; }
    int32_t ShopVersion = 0;
    int32_t GetLimitSpecialTime = 0;
    int32_t levelupPackage = 0;
    int32_t selectActorGrade = 0;
    GDE_RewardType shopType{};
    bool isValidInfo = false;
    bool isSendServer = false;
    int32_t randomShopSelectedIndex = -1;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { eventChangedCategory.Clear(); }

private:
    using Entries = std::map<int32_t, Shared<LimitItemInfo>>;  // by row

    int32_t FindRowToHide() const;

    DataRef<GDS_Shop> _curScript;
    DataRef<GDS_ShopGamble> _curShopGambleScript;
    Entries _limitItemInfoDic;
    Entries _freeItemInfoDic;
    DataRows<GDS_Shop> shop_dic;  // each row once
    AccountRoleType _accountRoleType = AccountRoleType::Role_Normal;
    GDE_PriceType _lackingCurrency{};
    bool _isWeekRotation = false;
};
