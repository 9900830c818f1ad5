#pragma once

#include "data/tables/DataRef.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Text;
}

class ShopItem;
class StandardItemGroup;
struct GDS_Shop;

// Shows what ShopMgr's purchase in progress holds, and buys it: from the game server, or first from the store.
class SubWindow_BuyShopItem : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClicyBuy();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::buyShopItem; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void Init();
    // Static: the window may be gone when the store answers, and the receipt must go out all the same.
    static void OnInappPurchaseCallback(Ref<SubWindow_BuyShopItem> window,
                                        Shared<PlatformSDKMgr::PlatformInappResult> result);

    Ref<ShopItem> curItem;
    Ref<StandardItemGroup> _itemGroup;
    Ref<Text> _title;
    Ref<Text> _title_desc;

    DataRef<GDS_Shop> _shopScript;
};
