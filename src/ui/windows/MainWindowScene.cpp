#include "ui/windows/MainWindowScene.h"

#include <algorithm>
#include <iterator>

#include "engine/platform/Log.h"

namespace {

struct MainWindowRow {
    WindowType type;
    const char* name;
    AssetBundleSceneType bundle;
};

constexpr MainWindowRow mainWindowScenes[] = {
    {WindowType::adventure, "windowAdventure", AssetBundleSceneType::Adventure},
    {WindowType::kingsTreasure, "windowKingsTreasure", AssetBundleSceneType::Adventure},
    {WindowType::combatPrepare, "windowCombatPrepare", AssetBundleSceneType::Common},
    {WindowType::Explore, "windowExplore", AssetBundleSceneType::Adventure},
    {WindowType::actorInfo, "windowActorInfo", AssetBundleSceneType::ActorInfo},
    {WindowType::dailyDungeon, "windowDailyDungeon", AssetBundleSceneType::LobbyAlways},
    {WindowType::shop, "windowShop", AssetBundleSceneType::Common},
    {WindowType::winReward, "windowWinReward", AssetBundleSceneType::Battle},
    {WindowType::lose, "windowLose", AssetBundleSceneType::Battle},
    {WindowType::mission, "windowMission", AssetBundleSceneType::LobbyAlways},
    {WindowType::mailbox, "windowMailbox", AssetBundleSceneType::LobbyAlways},
    {WindowType::dictionary, "windowDictionary", AssetBundleSceneType::Dictioonary},
    {WindowType::createNickName, "windowCreateNickName", AssetBundleSceneType::Login},
    {WindowType::focusOnBoss, "windowFocusOnBoss", AssetBundleSceneType::Battle},
    {WindowType::randomShop, "windowRandomShop", AssetBundleSceneType::LobbyAlways},
    {WindowType::loginWindow, "windowLogin", AssetBundleSceneType::Login},
    {WindowType::smithyWindow, "windowSmithy", AssetBundleSceneType::LobbyAlways},
    {WindowType::selectBattle, "windowSelectBattle", AssetBundleSceneType::Adventure},
    {WindowType::inventory, "windowInventory", AssetBundleSceneType::LobbyAlways},
};

const MainWindowRow* Find(WindowType type) {
    const auto* const found = std::ranges::find(mainWindowScenes, type, &MainWindowRow::type);
    return found == std::end(mainWindowScenes) ? nullptr : found;
}

}  // namespace

std::string MainWindowScene::GetSceneName(WindowType type) {
    const MainWindowRow* const scene = Find(type);
    return scene == nullptr ? "" : scene->name;
}

AssetBundleSceneType MainWindowScene::GetMainWindowBundleSceneType(WindowType type) {
    if (const MainWindowRow* const scene = Find(type)) return scene->bundle;
    Log::Error("not find BundleType [windowType : " + EnumText(type) + "]");
    return AssetBundleSceneType::None;
}
