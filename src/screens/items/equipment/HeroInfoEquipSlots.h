#pragma once

#include <utility>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

class ActorData;
class HeroInfoWindow_Item;
class UIAssetIcon;
class UIEquipSlot;

// The seven pieces that a hero wears in his current preset: to tap in the equipment tab, and with their
// experience after a battle.
class HeroInfoEquipSlots : public Component {
    DESCRIBED_COMPONENT
public:
    void onprocessOpen(const Ref<HeroInfoWindow_Item>& herowin, bool resetInven,
                       const Shared<ActorData>& selectedData);
    void onprocessOpen(const Shared<ActorData>& selectedData);  // with their experience
    void OnProcess_Close() {}

    void Init(bool isExp);  // only the first call counts
    void Reset(const Shared<ActorData>& selectedData);
    void SetEquipExp(const Shared<ActorData>& selectedData);
    void OnSlotClick(GDE_ItemSlotType slotType, Ref<UIEquipSlot> slotUI);
    void OnChangeEquipItem(const Shared<ActorData>& actor, int32_t presetSlot, uint64_t equipItemID,
                           uint64_t unequipItemID);

private:
    Ref<UIAssetIcon> _image;
    Ref<UIEquipSlot> _weapon, _helmet, _chest, _back, _necklace, _ring1, _ring2;

    std::vector<std::pair<GDE_ItemSlotType, Ref<UIEquipSlot>>> _slots;
    bool _needInit = true;
    Shared<ActorData> _actor;
    Ref<HeroInfoWindow_Item> _heroInfoWindowItem;
};
