#include "screens/items/smithy/SmithyWindow.h"

#include "engine/ui/Image.h"
#include "lobby/bar/TopMenuBar.h"
#include "meta/mail/NoticeMgr.h"
#include "screens/items/smithy/SmithyCraftEnchantInven.h"
#include "screens/items/smithy/SmithyCraftEquipWindow.h"
#include "screens/items/smithy/SmithyCraftJewelWindow.h"
#include "screens/items/smithy/SmithyCraftSocketingWindow.h"
#include "screens/items/smithy/SmithyMenuSlot.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SmithyMenuSlot, MenuSlot, FIELDS(type))
DESCRIBE_COMPONENT(SmithyWindow, MainWindow,
                   FIELDS(_windowCraftEquip, _windowCraftJewel, _windowEnchant, _windowCraftSocket,
                          menuSlotList, _craftHelpList, _jewelHelpList, _materialHelpList, _enchantHelpList,
                          _socketingHelpList),
                   OPERATIONS(OnButtonClick))

Routine SmithyWindow::OnProcess_Open() {
    ListenWhileOpen(NoticeMgr::eventOnAddNotice, Bind(this, [this](int32_t) { updateHasNotiMark(); }));
    ListenWhileOpen(NoticeMgr::eventOnRemoveNotice, Bind(this, [this](int32_t) { updateHasNotiMark(); }));
    // At both of these the top bar shows its recipes again, whatever the tab.
    ListenWhileOpen(UIMgr::eventOpenWindow, Bind(this, [this](WindowType type) {
                        if (type == WindowType::smithyWindow) ShowCraftArea();
                    }));
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind(this, [this](SubWindowType) { ShowCraftArea(); }));
    updateHasNotiMark();

    OpenReservedTab();
    co_await NextFrame();
}

// A window that lies over the smithy may send the player here, and an open window is not opened again.
void SmithyWindow::OnUpdate() {
    if (isVisible() && *_reservedTab != GDE_Smithy_Menu::None) OpenReservedTab();
}

void SmithyWindow::OpenReservedTab() {
    GDE_Smithy_Menu tab = std::exchange(*_reservedTab, GDE_Smithy_Menu::None);
    if (tab == GDE_Smithy_Menu::None) tab = GDE_Smithy_Menu::EquipCraft;
    OpenTabBody(tab);
    SelectedMunu(tab);
}

Routine SmithyWindow::OnProcess_Close() {
    CloseAllWindow();
    SmithyCraftJewelWindow::ResetJewelTap();
    *SmithyCraftEnchantInven::_partsType = GDE_ItemPartsType::Weapon;
    _windowCraftSocket->_partsType = GDE_ItemPartsType::Weapon;
    co_await NextFrame();
}

void SmithyWindow::OnButtonClick(Ref<SmithyMenuSlot> menu) {
    OpenTabBody(menu->type);
    SelectedMunu(menu->type);
}

void SmithyWindow::SelectedMunu(GDE_Smithy_Menu menu) {
    for (const Ref<SmithyMenuSlot>& tab : menuSlotList) tab->SelectMenu(tab->type == menu);
}

void SmithyWindow::CloseAllWindow() {
    _windowCraftEquip->CloseWindow();
    _windowCraftJewel->CloseWindow();
    _windowCraftSocket->CloseWindow();
    _windowEnchant->CloseWindow();
}

void SmithyWindow::updateHasNotiMark() {
    for (const Ref<SmithyMenuSlot>& tab : menuSlotList)
        if (tab->type == GDE_Smithy_Menu::EquipCraft && tab->craftNotice)
            return tab->craftNotice->SetEnabled(
                NoticeMgr::Instance()->isCompleteMissionType(NoticeType::CompleteCraft));
}

// ---- The tabs ----

void SmithyWindow::OpenTabBody(GDE_Smithy_Menu menu) {
    CloseAllWindow();
    _tab = menu;
    switch (menu) {
        case GDE_Smithy_Menu::EquipCraft: OpenEquipCraft(); break;
        case GDE_Smithy_Menu::JewelCraft: OpenJewelCraft(); break;
        case GDE_Smithy_Menu::MaterialCraft: OpenMaterialCraft(); break;
        case GDE_Smithy_Menu::Enchant: OpenEnchantCraft(); break;
        case GDE_Smithy_Menu::Socketing: OpenSocketCraft(); break;
        default: return;
    }
    ShowCraftArea();
}

void SmithyWindow::OpenEquipCraft() {
    _windowCraftEquip->OpenWindow();
    PrepareHelp();
}

void SmithyWindow::OpenJewelCraft() {
    Helper_UI::SetActive(_windowCraftJewel, true);
    _windowCraftJewel->OpenWindow(GDE_ItemCraftType::Jewel);
    PrepareHelp();
    TutorialMgr::Instance()->Trigger_Smity(TutorialTriggerType::Smity_OnTabJewel);
}

void SmithyWindow::OpenMaterialCraft() {
    Helper_UI::SetActive(_windowCraftJewel, true);
    _windowCraftJewel->OpenWindow(GDE_ItemCraftType::Material);
    PrepareHelp();
    TutorialMgr::Instance()->Trigger_Smity(TutorialTriggerType::Smity_OnTabMaterial);
}

void SmithyWindow::OpenEnchantCraft() {
    Helper_UI::SetActive(_windowEnchant, true);
    _windowEnchant->OpenWindow();
    PrepareHelp();
    TutorialMgr::Instance()->Trigger_Smity(TutorialTriggerType::Smity_OnTabEnchant);
}

void SmithyWindow::OpenSocketCraft() {
    Helper_UI::SetActive(_windowCraftSocket, true);
    _windowCraftSocket->OpenWindow();
    PrepareHelp();
    TutorialMgr::Instance()->Trigger_Smity(TutorialTriggerType::Smity_OnTabSocket);
}

void SmithyWindow::PrepareHelp() {
    const Ref<HelpTooltipMgr> help = HelpTooltipMgr::Instance();
    switch (_tab) {
        case GDE_Smithy_Menu::EquipCraft: return help->PrepareHelpList(_craftHelpList);
        case GDE_Smithy_Menu::JewelCraft: return help->PrepareHelpList(_jewelHelpList);
        case GDE_Smithy_Menu::MaterialCraft: return help->PrepareHelpList(_materialHelpList);
        case GDE_Smithy_Menu::Enchant: return help->PrepareHelpList(_enchantHelpList);
        case GDE_Smithy_Menu::Socketing: return help->PrepareHelpList(_socketingHelpList);
        default: return;
    }
}

void SmithyWindow::ShowCraftArea() {
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu)
        Helper_UI::SetActive(bar->_craft, _tab == GDE_Smithy_Menu::EquipCraft);
}
