#include "ui/windows/WindowScenes.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

namespace {

using Bundle = AssetBundleSceneType;

namespace main_windows {
using enum WindowType;
constexpr WindowRow<WindowType> rows[] = {
    {adventure, "windowAdventure", Bundle::Adventure, {.queued = true, .kept = true, .choosesBattle = true}},
    {kingsTreasure, "windowKingsTreasure", Bundle::Adventure, {.choosesBattle = true}},
    {combatPrepare, "windowCombatPrepare", Bundle::Common},
    {Explore, "windowExplore", Bundle::Adventure, {.anywhere = true}},
    {actorInfo, "windowActorInfo", Bundle::ActorInfo, {.kept = true}},
    {dailyDungeon, "windowDailyDungeon", Bundle::LobbyAlways, {.choosesBattle = true}},
    {shop, "windowShop", Bundle::Common, {.queued = true}},
    {winReward, "windowWinReward", Bundle::Battle},
    {lose, "windowLose", Bundle::Battle},
    {mission, "windowMission", Bundle::LobbyAlways, {.queued = true, .anywhere = true}},
    {mailbox, "windowMailbox", Bundle::LobbyAlways},
    {dictionary, "windowDictionary", Bundle::Dictioonary, {.queued = true}},
    {createNickName, "windowCreateNickName", Bundle::Login},
    {focusOnBoss, "windowFocusOnBoss", Bundle::Battle},
    {randomShop, "windowRandomShop", Bundle::LobbyAlways, {.queued = true}},
    {loginWindow, "windowLogin", Bundle::Login},
    {smithyWindow, "windowSmithy", Bundle::LobbyAlways, {.queued = true, .kept = true, .anywhere = true}},
    {selectBattle, "windowSelectBattle", Bundle::Adventure, {.choosesBattle = true}},
    {inventory, "windowInventory", Bundle::LobbyAlways, {.queued = true, .anywhere = true}},
};
}  // namespace main_windows

namespace sub_windows {
using enum SubWindowType;
constexpr WindowRow<SubWindowType> rows[] = {
    {buyShopItem, "subWindowBuyShopItem", Bundle::Common},
    {option, "subWindowOption", Bundle::LobbyAlways, {.notOverStory = true}},
    {runeEnhance, "subWindowRuneEnhance", Bundle::ActorInfo, {.mustBeAnswered = true}},
    {buyShopGambleItem, "subWindowBuyShopGambleItem", Bundle::Common},
    {compareItem, "subWindowCompareItem", Bundle::Common},
    {mailGain, "subWindowMailboxGainList", Bundle::LobbyAlways},
    {equipmentExp, "subWindowEquipmentExp", Bundle::Battle},
    {missionAlarm, "subWindowMissionAlarm", Bundle::Common},
    {changeNickName, "subWindowNickNameChange", Bundle::Common},
    {exploreStart, "subWindowExploreStart", Bundle::Adventure},
    {Reinforce, "subWindowReinforce", Bundle::Common},
    {attendance, "subWindowAttendance", Bundle::LobbyAlways},
    {stat, "subwindowStatistics", Bundle::Battle},
    {pushoption, "subwindowPushOption", Bundle::LobbyAlways},
    {combatResult, "subwindowCombatResult", Bundle::Battle},
    {gamequit, "subwindowGameQuit", Bundle::Common},
    {gamereview, "subwindowGamereView", Bundle::Common},
    {missionClear, "subWindowMissionClear", Bundle::Common},
    {teamLevelUP, "subwindowTeamLevelUp", Bundle::Common, {.kept = true}},
    {StoryDialog, "windowStoryDialog", Bundle::LobbyAlways},
    {SkillTalent, "subWindowSkillTalent", Bundle::ActorInfo, {.kept = true}},
    {ItemEquipInven, "subWindowActorItem", Bundle::ActorInfo, {.kept = true}},
    {HeroStatus, "subWindowHeroStatus", Bundle::ActorInfo},
    {SectorResult, "subWindowSectorResult", Bundle::Battle, {.mustBeAnswered = true}},
    {globalMenu, "subWindowGlobalMenu", Bundle::LobbyAlways},
    {guideWindow, "subWindowGuide", Bundle::Common},
    {guideMissionClear, "subWindowGuideMissionClear", Bundle::Common},
    {reward, "subwindowReward", Bundle::Common},
    {noticeWindow, "subwindowNotice", Bundle::Common},
    {increaseInven, "subWindowIncreaseInven", Bundle::Common},
    {personalMission, "subWindowMissionPersonal", Bundle::LobbyAlways},
    {continueBattleOnLogin, "subWindowContinueBattleOnLogin", Bundle::LobbyAlways, {.mustBeAnswered = true}},
    {hideUI, "subWindowHideUI", Bundle::Battle, {.notOverStory = true}},
    {missionChange, "subwindowMissionChange", Bundle::Common},
    {socketing, "subWindowSocketing", Bundle::Common},
    {dissassemble, "subWindowDisassemble", Bundle::Common},
    {inGameShop, "subWindowInGameShop", Bundle::Common},
    {devwindow, "subWindowDevwindow", Bundle::LobbyAlways},
};
}  // namespace sub_windows

template <class Rows, class Type> auto FindRow(const Rows& rows, Type type) {
    const auto* const found = std::ranges::find(rows, type, &WindowRow<Type>::type);
    return found == std::end(rows) ? nullptr : found;
}

}  // namespace

template <> const WindowRow<WindowType>* WindowScenes<WindowType>::Find(WindowType type) {
    return FindRow(main_windows::rows, type);
}

template <> const WindowRow<SubWindowType>* WindowScenes<SubWindowType>::Find(SubWindowType type) {
    return FindRow(sub_windows::rows, type);
}

template <class Type> std::string WindowScenes<Type>::GetSceneName(Type type) {
    const WindowRow<Type>* const row = Find(type);
    return row ? row->scene : "";
}

template <class Type> AssetBundleSceneType WindowScenes<Type>::GetBundle(Type type) {
    if (const WindowRow<Type>* const row = Find(type)) return row->bundle;
    Log::Error((std::is_same_v<Type, WindowType> ? "not find BundleType [windowType : "
                                                 : "not find BundleType [subWindowType : ") +
               EnumText(type) + "]");
    return AssetBundleSceneType::None;
}

template <class Type> const WindowTraits& WindowScenes<Type>::Traits(Type type) {
    static constexpr WindowTraits usual;
    const WindowRow<Type>* const row = Find(type);
    return row ? row->traits : usual;
}

template struct WindowScenes<WindowType>;
template struct WindowScenes<SubWindowType>;
