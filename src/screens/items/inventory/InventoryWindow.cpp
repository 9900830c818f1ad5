#include "screens/items/inventory/InventoryWindow.h"

#include "roster/items/RuneItemMgr.h"
#include "screens/items/inventory/InventoryMenuSlot.h"
#include "screens/items/inventory/InventorySubWindow.h"

DESCRIBE_COMPONENT(InventoryWindow, MainWindow, FIELDS(_equip, _material, _rune, _jewel, menuSlotList),
                   OPERATIONS(OnButtonClick))

Routine InventoryWindow::OnProcess_Open() {
    checkRuneWindow = false;
    CloseAllWindow();
    OpenEquipInventory();
    SelectedMunu(ToInt(GDE_Inventory_Menu::Equip));
    co_await NextFrame();
}

Routine InventoryWindow::OnProcess_Close() {
    CloseAllWindow();
    if (checkRuneWindow) RuneItemMgr::Instance()->SetIsNew();
    co_await NextFrame();
}

void InventoryWindow::OnButtonClick(Ref<InventoryMenuSlot> menu) {
    CloseAllWindow();
    switch (menu->type) {
        case GDE_Inventory_Menu::Equip: OpenEquipInventory(); break;
        case GDE_Inventory_Menu::Material: OpenMaterialInventory(); break;
        case GDE_Inventory_Menu::Rune: OpenRuneInventory(); break;
        case GDE_Inventory_Menu::Jewel: OpenJewelInventory(); break;
        default: break;
    }
    SelectedMunu(ToInt(menu->type));
}

void InventoryWindow::OpenEquipInventory() { _equip->OpenWindow(); }

void InventoryWindow::OpenMaterialInventory() { _material->OpenWindow(); }

void InventoryWindow::OpenRuneInventory() {
    checkRuneWindow = true;
    _rune->OpenWindow();
}

void InventoryWindow::OpenJewelInventory() { _jewel->OpenWindow(); }

void InventoryWindow::CloseAllWindow() {
    for (const Ref<InventorySubWindow>& panel : {_equip, _material, _jewel, _rune}) panel->CloseWindow();
}

void InventoryWindow::SelectedMunu(int32_t menu) {
    for (const Ref<InventoryMenuSlot>& tab : menuSlotList) tab->SelectMenu(ToInt(tab->type) == menu);
}
