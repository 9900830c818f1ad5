#pragma once

#include <vector>

#include "data/tables/DesignEnums.h"
#include "ui/windows/MainWindow.h"

class InventoryMenuSlot;
class InventorySubWindow;

// All that the player owns, in four tabs. Every visit begins with the equipment.
class InventoryWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void OnButtonClick(Ref<InventoryMenuSlot> menu);
    void OpenEquipInventory();
    void OpenMaterialInventory();
    void OpenRuneInventory();
    void OpenJewelInventory();
    void CloseAllWindow();
    void SelectedMunu(int32_t menu);

protected:
    WindowType GetWindowType() const override { return WindowType::inventory; }
    void InitWindow() override { CloseAllWindow(); }
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    Ref<InventorySubWindow> _equip;
    Ref<InventorySubWindow> _material;
    Ref<InventorySubWindow> _rune;
    Ref<InventorySubWindow> _jewel;
    std::vector<Ref<InventoryMenuSlot>> menuSlotList;

    bool checkRuneWindow = false;  // the player has seen his runes: they are no longer new when he leaves
};
