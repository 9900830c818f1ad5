#include "store/shop/ShopMgr.h"

#include <algorithm>

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "net/ActionCode.h"
#include "net/ErrorCode.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ServerRecords.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/CachaMgr.h"
#include "store/shop/Helper_Shop.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ShopMgr, SingletonComponent<ShopMgr>, FIELDS())

namespace {

template <class Test> DataRef<GDS_Shop> First(const DataRows<GDS_Shop>& rows, Test test) {
    const auto found = std::ranges::find_if(rows, [&](const DataRef<GDS_Shop>& row) { return test(*row); });
    return found == rows.end() ? nullptr : *found;
}

bool Read(const std::map<int32_t, Shared<LimitItemInfo>>& entries, int32_t id, int32_t LimitItemInfo::*field,
          int32_t& value) {
    const auto found = entries.find(id);
    value = found == entries.end() ? 0 : (*found->second).*field;
    return found != entries.end();
}

}  // namespace

bool ShopMgr::InitInstance() {
    SetAccountRoleType(AccountRoleType::Role_Normal);
    return true;
}

// ---- The list ----

void ShopMgr::ShopListup() {
    shop_dic.clear();
    for (const auto& [id, row] : GameDB::Instance()->DB_ShopMgr.DataList) shop_dic.push_back(row);
}

// Whoever hears of a removal may remove more, so each search begins anew.
void ShopMgr::InitAccountShopList(GDE_ShopCategoryType) {
    while (const int32_t id = FindRowToHide()) RemoveShopItem(id);
}

int32_t ShopMgr::FindRowToHide() const {
    for (const DataRef<GDS_Shop>& row : shop_dic) {
        if (row->AccountLimit <= 0) continue;
        if (CountPurchases(row->ID) >= row->AccountLimit) return row->ID;
        for (const int32_t follower : Helper_Shop::GetFollowers(*GameDB::Instance(), *row))
            if (FindShopItem(follower)) return follower;
    }
    return 0;
}

void ShopMgr::FindShopCategoryList(GDE_ShopCategoryType category, DataRows<GDS_Shop>& list) {
    InitAccountShopList(category);
    list.clear();
    const DateTime now = ServerTime::Instance()->Now();
    for (const DataRef<GDS_Shop>& row : shop_dic)
        if (row->Category == category && Helper_Shop::IsOnSale(*row, now)) list.push_back(row);
}

DataRef<GDS_Shop> ShopMgr::FindShopItem(int32_t id) const {
    return First(shop_dic, [=](const GDS_Shop& row) { return row.ID == id; });
}

DataRef<GDS_Shop> ShopMgr::FindShopItemToGoodsID(int32_t goodsId) const {
    return First(shop_dic, [=](const GDS_Shop& row) { return row.RewardID == goodsId; });
}

DataRef<GDS_Shop> ShopMgr::FindShopItemToGoodsID(GDE_RewardType type, int32_t goodsId) const {
    return First(shop_dic,
                 [=](const GDS_Shop& row) { return row.RewardType == type && row.RewardID == goodsId; });
}

void ShopMgr::AddShopItem(int32_t id) {
    const DataRef<GDS_Shop> row = GameDB::Instance()->FindShopItem(id);
    if (!row || FindShopItem(id)) return;
    shop_dic.push_back(row);
    eventChangedLimitItemInfo.Raise();
}

void ShopMgr::RemoveShopItem(int32_t id) {
    if (std::erase_if(shop_dic, [=](const DataRef<GDS_Shop>& row) { return row->ID == id; }) > 0)
        eventChangedLimitItemInfo.Raise();
}

int32_t ShopMgr::GetShopScriptID(const std::string& productCode) const {
    if (productCode.empty()) return 0;
    for (const auto& [id, row] : GameDB::Instance()->DB_ShopMgr.DataList)
        if (PlatformSDKMgr::GetInappPID(row->BillingCode) == productCode) return id;
    return 0;
}

bool ShopMgr::FindShopDailyGemPackage(int32_t id, DataRef<GDS_ShopDailyGemPackage>& row) const {
    row = GameDB::Instance()->FindShopDailyGemPackage(id);
    return static_cast<bool>(row);
}

Ref<Sprite> ShopMgr::GetIconSprite(GDE_RewardType, int32_t, const std::string& iconName) const {
    return IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Shop, iconName);
}

std::string ShopMgr::GetIconPath(GDE_RewardType goodsType, int32_t goodsId) const {
    const auto iconOf = [](const auto& row) { return row ? row->IconPath : std::string(); };
    const auto tables = GameDB::Instance();
    switch (goodsType) {
        case GDE_RewardType::ItemEquip: return iconOf(tables->DB_ItemEquipMgr.Find(goodsId));
        case GDE_RewardType::Rune: return iconOf(tables->FindRuneItem(goodsId));
        case GDE_RewardType::Actor: return iconOf(tables->FindActor(goodsId));
        default: return {};
    }
}

// ---- Purchase limits ----

void ShopMgr::AddLimitItemInfo(int32_t id, int32_t count, int32_t resetdate) {
    _limitItemInfoDic[id] =
        MakeShared<LimitItemInfo>(LimitItemInfo{.productid = id, .resetdate = resetdate, .count = count});
    eventChangedLimitItemInfo.Raise();
}

void ShopMgr::ResetLimitItemInfo(int32_t id, int32_t count, int64_t resetdate) {
    AddLimitItemInfo(id, count, static_cast<int32_t>(resetdate));
}

bool ShopMgr::GetLimitItemCount(int32_t id, GDE_ShopCategoryType, int32_t& count) const {
    return Read(_limitItemInfoDic, id, &LimitItemInfo::count, count);
}

bool ShopMgr::GetLimitItemResetTime(int32_t id, GDE_ShopCategoryType, int32_t& resetdate) const {
    return Read(_limitItemInfoDic, id, &LimitItemInfo::resetdate, resetdate);
}

void ShopMgr::CheckLimitGroupCount(int32_t groupId, int32_t& limit) const {
    const DataRef<GDS_Shop> first =
        First(shop_dic, [=](const GDS_Shop& row) { return row.LimitGroupID == groupId; });
    limit = first ? Helper_Shop::GetGroupLimit(*first) : 0;
}

void ShopMgr::FindShopListByLimitGroupID(int32_t groupId, DataRows<GDS_Shop>& list) const {
    list = shop_dic;
    std::erase_if(list, [=](const DataRef<GDS_Shop>& row) { return row->LimitGroupID != groupId; });
}

int32_t ShopMgr::CountPurchases(int32_t id) const {
    int32_t count = 0;
    GetLimitItemCount(id, {}, count);
    return count;
}

int32_t ShopMgr::CountGroupPurchases(int32_t groupId) const {
    DataRows<GDS_Shop> rows;
    FindShopListByLimitGroupID(groupId, rows);
    int32_t count = 0;
    for (const DataRef<GDS_Shop>& row : rows) count += CountPurchases(row->ID);
    return count;
}

void ShopMgr::OnChangeDay() {
    const DateTime now = ServerTime::Instance()->Now();
    for (const auto& [id, entry] : _limitItemInfoDic) {
        const DataRef<GDS_Shop> row = GameDB::Instance()->FindShopItem(id);
        // It may have been bought since midnight already.
        if (!row || entry->resetdate > now.ToUnixSeconds()) continue;
        if (entry->resetdate != 0 || row->DailyLimit > 0 ||
            (row->WeeklyLimit > 0 && now.GetDayOfWeek() == DayOfWeek::Monday) ||
            (row->MonthlyLimit > 0 && now.GetDay() == 1))
            *entry = {.productid = id, .resetdate = Helper_Shop::GetResetDate(*row, now)};
    }
    CheckWeekRotationID();
    eventChangedLimitItemInfo.Raise();
}

void ShopMgr::CheckWeekRotationID() {
    _isWeekRotation = ServerTime::Instance()->Now().GetDayOfWeek() == DayOfWeek::Monday;
}

void ShopMgr::AddFreeItemInfo(int32_t id, int32_t resetdate) {
    _freeItemInfoDic[id] = MakeShared<LimitItemInfo>(LimitItemInfo{.productid = id, .resetdate = resetdate});
}

bool ShopMgr::GetFreeItemResetTime(int32_t id, int32_t& resetdate) const {
    return Read(_freeItemInfoDic, id, &LimitItemInfo::resetdate, resetdate);
}

// ---- The purchase in progress ----

bool ShopMgr::SetProductInfo(const DataRef<GDS_Shop>& row, int32_t tid, int32_t index, bool) {
    ClearProductInfo();
    if (!row) return false;
    _curScript = row;
    curProductID = row->ID;
    eventTID = tid;
    selectIndex = index;
    if (row->PriceType == GDE_PriceType::Cash && !PlatformSDKMgr::usePlatform) isValidInfo = true;
    return true;
}

void ShopMgr::TryBuyItem() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return ClearProductInfo();
    if (curProductID != 0 && !QWNetworkMgr::Instance()->IsClientMode())
        UIMgr::Instance()->OpenSubWindow(SubWindowType::buyShopItem);
}

void ShopMgr::TryBuyShopGambleItem(const DataRef<GDS_ShopGamble>& row) {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;
    _curShopGambleScript = row;
    UIMgr::Instance()->OpenSubWindow(SubWindowType::buyShopGambleItem);
}

void ShopMgr::ClearProductInfo() {
    curProductID = eventID = eventTID = selectIndex = 0;
    Payload.clear();
    _curScript = nullptr;
}

void ShopMgr::OpenShop(GDE_ShopCategoryType category) {
    categoryType = category;
    if (UIMgr::Instance()->IsActiveWindow(WindowType::shop))
        OnChangedCategory();
    else
        UIMgr::Instance()->OpenWindow(WindowType::shop);
}

// ---- Buying through message boxes and from a changing list ----

void ShopMgr::DoBuyItem(const DataRef<GDS_Shop>& row) {
    const GDS_Shop& bought = *row;  // `row` may be the one in progress
    ClearProductInfo();
    shopType = bought.RewardType;
    eventRecvShopBuy.Raise(bought.ID);
}

void ShopMgr::OnClickMessageBox_Success(bool ok) {
    const DataRef<GDS_Shop> row = _curScript;
    if (!ok || !row) return ClearProductInfo();
    UIMgr::Instance()->OpenLoadingUI(0.0f);
    if (row->PriceType != GDE_PriceType::Cash &&
        !CurrencyMgr::Instance()->HasCurrency(row->PriceType, row->Price))
        return ShopMessage_NotEnoughCurrency(row->PriceType, row->Price, {}, row->Icon);
    if (Helper_Shop::isAbleLimitGroupItem(*row) && Helper_Shop::IsAble_LimitedItem(*row)) return;
    Helper_MsgBox::ShowError(ActionCode::Shop::Buy, ErrorCode::Shop::over_limit_count);
    ClearProductInfo();
}

void ShopMgr::ShopMessage_NotEnoughCurrency(GDE_PriceType priceType, int32_t, const std::string& title,
                                            const std::string&) {
    if (priceType != GDE_PriceType::Gold && priceType != GDE_PriceType::Gem) return;
    _lackingCurrency = priceType;
    Helper_MsgBox::LocalizeDefault(
        Bind<&ShopMgr::OnClickMessageBox_Fail>(this),
        title.empty() && _curScript ? _curScript->InName : title,
        priceType == GDE_PriceType::Gold ? "account_err__not_enough_gold" : "ui_shop_leack_jam",
        MessageButtonType::OK_CANCEL);
}

void ShopMgr::OnClickMessageBox_Fail(bool ok) {
    CachaMgr::Instance()->isOneMore = false;
    curProductID = 0;
    OnClickMessageBox_OpenShop(ok && _lackingCurrency != GDE_PriceType::None);
}

void ShopMgr::OnClickMessageBox_OpenShop(bool ok) {
    if (ok) OpenShop(GDE_ShopCategoryType::Gem);
}

void ShopMgr::TryRandomShop(const DataRef<GDS_ShopGamble>& row) {
    isSendServer = row && CurrencyMgr::Instance()->HasCurrency(row->PriceType, row->Price);
}
