#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

class SmithyCarftInstant;
class SmithyCraftEquipSlot;
class SmithyCraftStatusSlot;
class SmithyCraftUnLockSlot;

// The crafting queue: a slot for each place that an account can have, as the account's records say.
class SmithyCraftStatusWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();
    void Release();

    std::vector<Ref<SmithyCraftStatusSlot>> statusSlotList;

private:
    void AddSlot(uint8_t number);

    Ref<SmithyCraftStatusSlot> tempSlot;
};

// The body of the smithy's equipment tab: the queue, and over it the craft panel and two questions.
class SmithyCraftEquipWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenWindow();  // again whenever the account's crafts have changed
    void CloseWindow();

private:
    Ref<SmithyCraftStatusWindow> _windowCraftStatus;
    Ref<SmithyCraftEquipSlot> _craftEquipSlot;
    Ref<SmithyCarftInstant> _instantConfirm;
    Ref<SmithyCraftUnLockSlot> _unLockConfirm;
};
