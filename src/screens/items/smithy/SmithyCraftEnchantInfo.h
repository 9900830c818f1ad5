#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

class EquipItem;
class ItemAbilitySlotUI;

// Every ability that an enchantment could give a piece, with its range at the piece's level.
class SmithyCraftEnchantInfo : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenInfo(const EquipItem& item);
    void CloseInfo();

private:
    void AddLines(int32_t group, int32_t level);
    void Release();

    Ref<SceneObject> parentTr;
    Ref<ItemAbilitySlotUI> _abilitySlot;  // to copy

    std::vector<Ref<SceneObject>> objList;
};
