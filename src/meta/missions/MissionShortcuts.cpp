#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/SelectBattleWindow.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/ComingSoon.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/windows/UIMgr.h"

// Where each kind of mission is done. Smithy and hero window open as they are: on no tab and no hero of the
// mission's choosing.

namespace {

using enum GDE_MissionType;
using Contents = GDE_ContentsType;

struct Way {
    GDE_MissionType first, last;
    WindowType window;  // combatPrepare: of the tower
    Contents needs = Contents::None;
    GDE_DifficultyType difficulty = GDE_DifficultyType::None;
};

// Trophies have none.
constexpr Way ways[] = {
    {Map_Aventure, Map_Aventure, WindowType::adventure, Contents::Adventure, GDE_DifficultyType::Normal},
    {Map_AventureHard, Map_AventureHard, WindowType::adventure, Contents::AdventureHard,
     GDE_DifficultyType::Hard},
    {GainEquipExp, GainEquipExp, WindowType::adventure, Contents::None, GDE_DifficultyType::Normal},
    {Kill, KillwithSkill, WindowType::adventure},
    {CollectGold, CollectJewel, WindowType::adventure},
    {KillAllMonster, KillAllMonster, WindowType::adventure},
    {GetRankS, DontUseUltimate, WindowType::adventure},
    {MarkStyleKill, ScarletStyleKill, WindowType::adventure},
    {Map_Daily, Map_Daily, WindowType::dailyDungeon, Contents::DailyDungeon},
    {Map_Daily_Try, Map_Daily_Try, WindowType::dailyDungeon},
    {Map_Raid, Map_Tower, WindowType::combatPrepare, Contents::Tower},
    {CollectRune, CollectRune, WindowType::combatPrepare, Contents::Tower},
    {RuneLevelOver, RuneLevelOver, WindowType::combatPrepare, Contents::Tower},
    {RuneUpgrade, RuneUpgrade, WindowType::combatPrepare, Contents::Tower},
    {Map_Tower_Try, Map_Tower_Try, WindowType::combatPrepare, Contents::Tower},
    {Map_Treasure, Map_Treasure_Try, WindowType::kingsTreasure, Contents::KingsTreasure},
    {ExploreBegin, ExploreComplete, WindowType::Explore, Contents::Explore},
    {Enchant, Enchant, WindowType::smithyWindow, Contents::Enchant},
    {CraftBegin, CraftAccessory, WindowType::smithyWindow, Contents::Craft},
    {CollectCraftMaterial, CollectCraftMaterial, WindowType::smithyWindow, Contents::CraftMaterial},
    {CombineMaterial, CombineMaterial, WindowType::smithyWindow, Contents::CraftMaterial},
    {CombineJewel, CombineJewel, WindowType::smithyWindow, Contents::CraftJewel},
    {CraftComplete, CraftComplete, WindowType::smithyWindow},
    {Map_PersonalStory, Map_PersonalStory, WindowType::actorInfo},
    {Disassemble, Disassemble, WindowType::actorInfo, Contents::Disassemble},
    {EquipJewel, EquipJewel, WindowType::actorInfo, Contents::Jewel},
    {MarkBasicTalentLevel, EquipItem, WindowType::actorInfo},
    {MarkTotalTalentLevel, ScarletTotalTalentLevel, WindowType::actorInfo},
    {MarkSpec3TalentLevel, ScarletSpec3TalentLevel, WindowType::actorInfo},
    {DailyMissionChange, DailyMissionChange, WindowType::mission},
    {ShopGambleBuy, ShopGambleBuy, WindowType::randomShop, Contents::ShopGamble},
};

void Open(WindowType window, GDE_DifficultyType difficulty = GDE_DifficultyType::None) {
    if (difficulty != GDE_DifficultyType::None)
        AdventureDataMgr::Instance()->SetCurDifficultyType(difficulty);
    UIMgr::Instance()->OpenWindow(window);
}

void OpenPlaceOfMap(int32_t mapID) {
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
    switch (map ? map->MapType : GDE_MapType::None) {
        case GDE_MapType::Adventure: return Open(WindowType::adventure, GDE_DifficultyType::Normal);
        case GDE_MapType::AdventureHard: return Open(WindowType::adventure, GDE_DifficultyType::Hard);
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
        case GDE_MapType::Daily: return Open(WindowType::dailyDungeon);
        case GDE_MapType::Tower: return SelectBattleWindow::OpenTower();
        case GDE_MapType::KingsTreasure: return Open(WindowType::kingsTreasure);
        default: return Open(WindowType::selectBattle);
    }
}

}  // namespace

void MissionMgr::GoToRunMission(GDE_MissionType mtype, int32_t param) {
    if (mtype == CompleteMap) return OpenPlaceOfMap(param);
    const Way* const way = std::ranges::find_if(
        ways, [=](const Way& each) { return each.first <= mtype && mtype <= each.last; });
    if (way == std::end(ways) || ComingSoon::Stops(way->window)) return;
    const bool isTower = way->window == WindowType::combatPrepare;
    if (isTower && TutorialMgr::Instance()->IsPlayingTutorial()) return;
    if (way->needs != Contents::None && !ContentsUnlockChecker::Instance()->IsContentUnlock(way->needs, 0)) {
        Helper_Account::ShowContentsLockMsg(way->needs);
        return;
    }
    if (mtype == DailyMissionChange) selectMissionCategoryType = MissionCategoryType::dailyMission;
    isTower ? SelectBattleWindow::OpenTower() : Open(way->window, way->difficulty);
}
