#include "ui/windows/SubWindowScene.h"

#include <algorithm>
#include <iterator>

#include "engine/platform/Log.h"

namespace {

struct SubWindowRow {
    SubWindowType type;
    const char* name;
    AssetBundleSceneType bundle;
};

constexpr SubWindowRow subWindowScenes[] = {
    {SubWindowType::buyShopItem, "subWindowBuyShopItem", AssetBundleSceneType::Common},
    {SubWindowType::option, "subWindowOption", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::runeEnhance, "subWindowRuneEnhance", AssetBundleSceneType::ActorInfo},
    {SubWindowType::buyShopGambleItem, "subWindowBuyShopGambleItem", AssetBundleSceneType::Common},
    {SubWindowType::compareItem, "subWindowCompareItem", AssetBundleSceneType::Common},
    {SubWindowType::mailGain, "subWindowMailboxGainList", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::equipmentExp, "subWindowEquipmentExp", AssetBundleSceneType::Battle},
    {SubWindowType::missionAlarm, "subWindowMissionAlarm", AssetBundleSceneType::Common},
    {SubWindowType::changeNickName, "subWindowNickNameChange", AssetBundleSceneType::Common},
    {SubWindowType::exploreStart, "subWindowExploreStart", AssetBundleSceneType::Adventure},
    {SubWindowType::Reinforce, "subWindowReinforce", AssetBundleSceneType::Common},
    {SubWindowType::attendance, "subWindowAttendance", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::stat, "subwindowStatistics", AssetBundleSceneType::Battle},
    {SubWindowType::pushoption, "subwindowPushOption", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::combatResult, "subwindowCombatResult", AssetBundleSceneType::Battle},
    {SubWindowType::gamequit, "subwindowGameQuit", AssetBundleSceneType::Common},
    {SubWindowType::gamereview, "subwindowGamereView", AssetBundleSceneType::Common},
    {SubWindowType::missionClear, "subWindowMissionClear", AssetBundleSceneType::Common},
    {SubWindowType::teamLevelUP, "subwindowTeamLevelUp", AssetBundleSceneType::Common},
    {SubWindowType::StoryDialog, "windowStoryDialog", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::SkillTalent, "subWindowSkillTalent", AssetBundleSceneType::ActorInfo},
    {SubWindowType::ItemEquipInven, "subWindowActorItem", AssetBundleSceneType::ActorInfo},
    {SubWindowType::HeroStatus, "subWindowHeroStatus", AssetBundleSceneType::ActorInfo},
    {SubWindowType::SectorResult, "subWindowSectorResult", AssetBundleSceneType::Battle},
    {SubWindowType::globalMenu, "subWindowGlobalMenu", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::guideWindow, "subWindowGuide", AssetBundleSceneType::Common},
    {SubWindowType::guideMissionClear, "subWindowGuideMissionClear", AssetBundleSceneType::Common},
    {SubWindowType::reward, "subwindowReward", AssetBundleSceneType::Common},
    {SubWindowType::noticeWindow, "subwindowNotice", AssetBundleSceneType::Common},
    {SubWindowType::increaseInven, "subWindowIncreaseInven", AssetBundleSceneType::Common},
    {SubWindowType::personalMission, "subWindowMissionPersonal", AssetBundleSceneType::LobbyAlways},
    {SubWindowType::continueBattleOnLogin, "subWindowContinueBattleOnLogin",
     AssetBundleSceneType::LobbyAlways},
    {SubWindowType::hideUI, "subWindowHideUI", AssetBundleSceneType::Battle},
    {SubWindowType::missionChange, "subwindowMissionChange", AssetBundleSceneType::Common},
    {SubWindowType::socketing, "subWindowSocketing", AssetBundleSceneType::Common},
    {SubWindowType::dissassemble, "subWindowDisassemble", AssetBundleSceneType::Common},
    {SubWindowType::inGameShop, "subWindowInGameShop", AssetBundleSceneType::Common},
    {SubWindowType::devwindow, "subWindowDevwindow", AssetBundleSceneType::LobbyAlways},
};

const SubWindowRow* Find(SubWindowType type) {
    const auto* const found = std::ranges::find(subWindowScenes, type, &SubWindowRow::type);
    return found == std::end(subWindowScenes) ? nullptr : found;
}

}  // namespace

std::string SubWindowScene::GetSceneName(SubWindowType type) {
    const SubWindowRow* const scene = Find(type);
    return scene == nullptr ? "" : scene->name;
}

AssetBundleSceneType SubWindowScene::GetSubWindowBundleSceneType(SubWindowType type) {
    if (const SubWindowRow* const scene = Find(type)) return scene->bundle;
    Log::Error("not find BundleType [subWindowType : " + EnumText(type) + "]");
    return AssetBundleSceneType::None;
}
