#pragma once

#include "ui/windows/SubWindow.h"

class ShopItemGroup;

// The shop's gems, for a defeated team that cannot pay to go on.
class SubWindow_InGameShop : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void UpdateCaregory();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::inGameShop; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_await NextFrame(); }

private:
    Ref<ShopItemGroup> shopItemGroup;
};
