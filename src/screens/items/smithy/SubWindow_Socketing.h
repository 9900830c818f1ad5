#pragma once

#include "data/tables/DataRef.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

class EquipItem;
class LocalizeString;
class SmithyCraftJewelMaterial;
class StandardItemSlot;
struct GDS_ItemSocketing;

// What a socket costs for the piece that EquipItemMgr::SocketingEquipItem named. An accepted reply closes it.
class SubWindow_Socketing : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnSocketing();

    static bool IsAbleSocketing(const GDS_ItemSocketing& price);  // otherwise a box tells what is lacking

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::socketing; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_await NextFrame(); }

private:
    void ShowOffer();

    Ref<StandardItemSlot> _itemSlot;
    Ref<StandardItemSlot> _material;
    Ref<SmithyCraftJewelMaterial> _materialSub;
    Ref<Image> buttonImg;
    Ref<Sprite> enableSprite, disableSprite;
    Ref<LocalizeString> _txtButton;

    Shared<EquipItem> _item;
    DataRef<GDS_ItemSocketing> _price;
};
