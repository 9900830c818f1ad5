#include "store/shop/RandomShopWindow.h"

#include <algorithm>

#include "data/GameDB.h"
#include "engine/ui/Text.h"
#include "lobby/select/MapDataMgr.h"
#include "store/shop/RandomShopListItem.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(RandomShopWindow, MainWindow, FIELDS(_txtChapterInfo, randomShopItemArray, _helpList))

Routine RandomShopWindow::OnProcess_Open() {
    ListenWhileOpen(UIMgr::eventClosedSubWindow, Bind<&RandomShopWindow::OnClosedSubWindow>(this));
    UpdateShopList();
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    co_await NextFrame();
}

void RandomShopWindow::UpdateShopList() {
    using enum GDE_ItemPartsType;
    constexpr std::array parts{Weapon, Helmet, Chest, Back, Neck, Ring};
    const int32_t chapter = MapDataMgr::Instance()->GetLastPlayableChapterID(GDE_DifficultyType::Normal);
    if (chapter < 1) return CloseWindow();
    for (size_t i = 0; i < std::min(parts.size(), randomShopItemArray.size()); ++i)
        randomShopItemArray[i]->Init(GameDB::Instance()->FindShopGambleItemByParts(parts[i], chapter));
    Helper_UI::SetActive(_txtChapterInfo, false);
}
