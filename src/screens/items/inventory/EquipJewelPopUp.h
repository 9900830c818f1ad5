#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

class CUIJewelSlot;
class EquipItem;
class JewelItem;
class LocalizeString;
class UIEquipItem;

// Asks whether a jewel is to go into a socket, and once more when that breaks the jewel which is there. A row of
// the jewel list opens it; the list hears the answer.
class EquipJewelPopUp : public Component {
    DESCRIBED_COMPONENT
public:
    // Also shows the window.
    void Init(const Shared<JewelItem>& jewel, const Shared<EquipItem>& item, int32_t slotidx);
    void OnEquipJwel();
    void ConfrimEquip();  // turns to the warning
    void ClosePopUp();
    void OnCancel() { ClosePopUp(); }

    Event<Shared<JewelItem>> eventEquipJewel;

private:
    void ShowWarning(bool on);

    Ref<CUIJewelSlot> _jewelSlot;
    Ref<UIEquipItem> _itemSlot;
    Ref<LocalizeString> _jewelEquipDecs;
    Ref<LocalizeString> _confirmEquipDesc;
    Ref<SceneObject> _jewelEquipObj;
    Ref<SceneObject> _confirmEquipObj;

    Shared<JewelItem> _jewel;
    bool isEquipJewel = true;  // the socket is taken, and the player has not been warned yet
};
