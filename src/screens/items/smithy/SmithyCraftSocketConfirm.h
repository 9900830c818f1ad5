#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

class EquipItem;
class ItemSlotUI;
class SmithyCraftJewelMaterial;
struct GDS_ItemSocketing;
struct ReplyOutcome;

// The question about a socket as a panel for use inside a window. No screen has one: they open SubWindow_Socketing.
class SmithyCraftSocketConfirm : public Component {
    DESCRIBED_COMPONENT
public:
    void SetSocketing(const Shared<EquipItem>& item);
    void OnRequestCraft();
    void OnCacel();

private:
    void RecvPacketStart(const ReplyOutcome& reply);

    Ref<ItemSlotUI> _itemSlot;
    Ref<SmithyCraftJewelMaterial> _material;

    Shared<EquipItem> _item;
    DataRef<GDS_ItemSocketing> _price;
};
