#pragma once

#include "data/tables/DesignEnums.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class LocalizeString;
struct ReplyOutcome;

// Sells room for more equipment, always at the same price in gems. At the largest size it only says so.
class SubWindow_IncreaseInven : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void Release();
    void UpdateDiamondCost(int32_t accountDiamond);
    void OnIncreaseInvetory();  // short of gems, it leads to the shop

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::increaseInven; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void notifyChangedDiamond(GDE_PriceType priceType, int32_t value);
    void RecvPacketIncrease(const ReplyOutcome& reply);

    Ref<Text> curSlotTxt;
    Ref<Text> extendSlotTxt;
    Ref<LocalizeString> _txtCost;
    Ref<LocalizeString> _txtButton;
    Ref<Image> btnImg;
    Ref<Sprite> enableSprite;
    Ref<Sprite> disableSprite;
};
