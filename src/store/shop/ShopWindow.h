#pragma once

#include "core/util/DateTime.h"
#include "ui/windows/MainWindow.h"

class ShopItemGroup;
class ToggleGroupUI;

// The shop, a tab for each category. In the lobby it turns the camera to the shopkeeper, who stands beside it.
class ShopWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    LobbyViewType GetLobbyViewType() const override { return LobbyViewType::None; }
    void UpdateCaregory();
    void OnClickRefund();
    void SetActiveRefund(bool) {}

protected:
    WindowType GetWindowType() const override { return WindowType::shop; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    void OnClickCloseButton() override;

private:
    void OnClickToggle(int32_t previous, int32_t index, Ref<ToggleGroupUI> group);
    void OnChangedDay(DayOfWeek);
    static void TurnToShopkeeper();
    static void InitLobbyCamAndActor();

    Ref<ToggleGroupUI> toggleGroup;
    Ref<ShopItemGroup> shopItemGroup;
    Ref<SceneObject> refundObj;
    Ref<SceneObject> stallPicture;  // stands for the shopkeeper where no lobby lies behind the window
};
