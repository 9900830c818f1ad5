#pragma once

#include "data/tables/DataRef.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

struct GDS_ShopGamble;

// Asks before the offer that was chosen in the random shop is bought.
class SubWindow_BuyShopGambleItem : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnClicyBuy();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::buyShopGambleItem; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void Init();

    Ref<Image> partTypeImage;
    Ref<Text> _txtCost;
    Ref<Text> _title;

    DataRef<GDS_ShopGamble> _shopScript;
};
