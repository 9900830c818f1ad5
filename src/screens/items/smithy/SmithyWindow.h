#pragma once

#include <vector>

#include "data/tables/DesignEnums.h"
#include "engine/world/Lasting.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

class EquipItem;
class HelpTooltip;
class SmithyCraftEnchantWindow;
class SmithyCraftEquipWindow;
class SmithyCraftJewelWindow;
class SmithyCraftSocketingWindow;
class SmithyMenuSlot;

// The smithy: five tabs over four bodies, of which one shows at a time. The window is hidden and never unloaded,
// so a body that closes takes its dialogs off the back key itself. Other screens choose the tab before they open it.
class SmithyWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    inline static Lasting<GDE_Smithy_Menu> _reservedTab;        // shown as soon as the smithy is
    inline static Lasting<Shared<EquipItem>> _reservedEnchant;  // what the enchanting tab begins with, once

    void OnButtonClick(Ref<SmithyMenuSlot> menu);
    void OpenTabBody(GDE_Smithy_Menu menu);
    void SelectedMunu(GDE_Smithy_Menu menu);
    void CloseAllWindow();
    void PrepareHelp();  // of the tab that shows

protected:
    WindowType GetWindowType() const override { return WindowType::smithyWindow; }
    void InitWindow() override { CloseAllWindow(); }
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnUpdate() override;

private:
    void OpenReservedTab();  // without one, the equipment
    void OpenEquipCraft();
    void OpenJewelCraft();
    void OpenMaterialCraft();
    void OpenEnchantCraft();
    void OpenSocketCraft();
    void ShowCraftArea();
    void updateHasNotiMark();

    Ref<SmithyCraftEquipWindow> _windowCraftEquip;
    Ref<SmithyCraftJewelWindow> _windowCraftJewel;  // jewels and materials
    Ref<SmithyCraftEnchantWindow> _windowEnchant;
    Ref<SmithyCraftSocketingWindow> _windowCraftSocket;
    std::vector<Ref<SmithyMenuSlot>> menuSlotList;
    std::vector<Ref<HelpTooltip>> _craftHelpList, _jewelHelpList, _materialHelpList, _enchantHelpList,
        _socketingHelpList;

    GDE_Smithy_Menu _tab{};
};
