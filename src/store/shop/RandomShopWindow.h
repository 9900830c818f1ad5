#pragma once

#include <vector>

#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Text;
}

class HelpTooltip;
class RandomShopListItem;

// Equipment of unknown quality for mission tokens: an offer for each part, by the chapter that the player has reached.
class RandomShopWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    void UpdateShopList();

protected:
    WindowType GetWindowType() const override { return WindowType::randomShop; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override { co_await NextFrame(); }

private:
    void OnClosedSubWindow(SubWindowType) {}  // a purchase leaves the offers as they are

    Ref<Text> _txtChapterInfo;  // until the offers are there
    std::vector<Ref<RandomShopListItem>> randomShopItemArray;
    std::vector<Ref<HelpTooltip>> _helpList;
};
