#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

class LocalizeString;
class SmithyCraftStatusSlot;

// Offers the next place of the crafting queue for gems, whichever locked slot opened it. That slot sends the request.
class SmithyCraftUnLockSlot : public Component {
    DESCRIBED_COMPONENT
public:
    static int32_t GetPrice();  // of the next place, in gems

    void Init(const Ref<SmithyCraftStatusSlot>& slot);
    void UpdateDiamondCost(int32_t accountDiamond);
    void OnLackDiamond();
    void closeConfirmSlot();

protected:
    void OnEnable() override;

private:
    void Release();
    void OnChangedCurrency(GDE_PriceType type, int32_t value);

    Ref<Text> curSlotTxt;
    Ref<Text> extendSlotTxt;
    Ref<LocalizeString> _txtCost;
    Ref<LocalizeString> _txtButton;
    Ref<Button> confirmBtn;
    Ref<Image> btnImg;
    Ref<Sprite> enableSprite, disableSprite;

    Ref<SmithyCraftStatusSlot> _slot;
};
