#pragma once

#include "screens/items/smithy/SmithyCraftSlot.h"
#include "ui/lists/ScrollContent.h"

class EquipItem;
class StandardItemSlot;

// A piece in the socketing list. Its button opens the question; the cell follows when the piece changes.
class SmithyCraftSocktingSlot : public SmithyCraftSlot {
    DESCRIBED_COMPONENT
public:
    void Init(Shared<EquipItem> item);
    void OnSelectItem();

protected:
    void OnEnable() override;

private:
    void OnCahngeJewelSlot(uint64_t itemidx);

    Ref<StandardItemSlot> _slot;
    Ref<Image> _buttonImg;
    Ref<Sprite> _ableSprite, _notAbleSprite;

    Shared<EquipItem> _item;
};

class ScrollContent_SocketItem : public ScrollContent<SmithyCraftSocktingSlot> {
    DESCRIBED_COMPONENT
};
