#pragma once

#include "data/tables/DesignEnums.h"
#include "ui/windows/MainWindow.h"

class LocalizeString;

// Offers to go on with a lost adventure for gems. The server has not heard of the defeat yet; the stage closes
// the window once the player has paid or given up.
class CombatLoseWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void Init();
    void UpdateDiamondCost(int32_t accountDiamond);
    void notifyChangedDiamond(GDE_PriceType priceType, int32_t value);
    void OnClickLackDiamond();

protected:
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override {}
    WindowType GetWindowType() const override { return WindowType::lose; }

private:
    Ref<LocalizeString> _desc;
    Ref<LocalizeString> _txtCost;
    Ref<SceneObject> _btnOk;
    Ref<SceneObject> _btnShop;  // in its place while the gems are not enough
};
