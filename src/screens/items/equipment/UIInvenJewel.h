#pragma once

#include "core/NotBuilt.h"
#include "engine/world/Component.h"

class EquipItem;
class JewelItem;

// Asks whether a jewel is to go into a socket.
class EquipJewelPopUp : public Component {
public:
    void Init(const Shared<JewelItem>&, const Shared<EquipItem>&, int32_t /*slotidx*/) { NotBuilt(); }
};

// The player's jewels, to choose one for a socket.
class UIInvenJewel : public Component {
public:
    void Init(const Shared<EquipItem>&, const Ref<Component>&, int32_t) { NotBuilt(); }
    void closeJewelInven() {}

    Ref<EquipJewelPopUp> equipjewelPopUp;
};
