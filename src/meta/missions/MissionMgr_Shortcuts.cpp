#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "core/loading/LoadScene.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "lobby/select/SelectBattleWindow.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

// Where each kind of mission is done.

namespace {

using Contents = GDE_ContentsType;

using Difficulty = GDE_DifficultyType;

template <WindowType window, Difficulty difficulty = Difficulty::None> void Open() {
    if (difficulty != Difficulty::None) AdventureDataMgr::Instance()->SetCurDifficultyType(difficulty);
    UIMgr::Instance()->OpenWindow(window);
}

void Tower() { MissionMgr::Instance()->ShortCut_TryOpenTower(); }

template <GDE_Smithy_Menu tab> void Smithy() {
    *SmithyWindow::_reservedTab = tab;
    Open<WindowType::smithyWindow>();
}

template <const int32_t& actorID> void Hero() {
    const Shared<LobbyMgr> lobby = LobbyMgr::Instance();
    if (!lobby->IsLoadedLobby()) return LoadScene::GotoLobby();
    lobby->SetLobbyView(LobbyViewType::Default, 0);
    if (lobby->curLobby()->FocusToActor(actorID)) return;
    // Who is not in the team does not stand in the yard.
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    heroes->SetSelectedActorData(heroes->FindActorDataByActorID(actorID));
    Open<WindowType::actorInfo>();
}

void Equipment(bool opensList) {
    Hero<GameDB::ActorID_Mark>();
    if (!opensList || !LobbyMgr::Instance()->IsLoadedLobby()) return;
    // A window that is still on its way closes every sub-window when it comes.
    if (UIMgr::Instance()->IsActiveWindow(WindowType::actorInfo))
        UIMgr::Instance()->OpenSubWindow(SubWindowType::ItemEquipInven);
    else if (UIMgr::Instance()->IsLoadingWindowType(WindowType::actorInfo))
        *HeroInfoWindow::IsActiveEquipWindow = true;
}

void EquipmentToDisassemble() {
    constexpr int32_t lesson = 112;
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    Equipment(tutorials->curTutorialID() == lesson || tutorials->KnowsHeroTabs());
}

void EquipmentForJewel() {
    const int32_t lesson = TutorialMgr::Instance()->curTutorialID();
    Equipment(lesson != 143 && lesson != 14301 && lesson != 14302 &&
              TutorialMgr::Instance()->KnowsHeroTabs());
}

void DailyMissions() {
    MissionMgr::Instance()->selectMissionCategoryType = MissionCategoryType::dailyMission;
    LobbyMgr::Instance()->SetLobbyView(LobbyViewType::Default, 0);
    Open<WindowType::mission>();
}

struct Way {
    GDE_MissionType first, last;
    void (*go)();
    Contents needs = Contents::None;
};

// Trophies have none.
namespace listed {
using enum GDE_MissionType;
constexpr Way ways[] = {
    {Map_Aventure, Map_Aventure, Open<WindowType::adventure, Difficulty::Normal>, Contents::Adventure},
    {Map_AventureHard, Map_AventureHard, Open<WindowType::adventure, Difficulty::Hard>,
     Contents::AdventureHard},
    {GainEquipExp, GainEquipExp, Open<WindowType::adventure, Difficulty::Normal>},
    {Kill, KillwithSkill, Open<WindowType::adventure>},
    {CollectGold, CollectJewel, Open<WindowType::adventure>},
    {KillAllMonster, KillAllMonster, Open<WindowType::adventure>},
    {GetRankS, DontUseUltimate, Open<WindowType::adventure>},
    {MarkStyleKill, ScarletStyleKill, Open<WindowType::adventure>},
    {Map_Daily, Map_Daily, Open<WindowType::dailyDungeon>, Contents::DailyDungeon},
    {Map_Daily_Try, Map_Daily_Try, Open<WindowType::dailyDungeon>},
    {Map_Raid, Map_Tower, Tower},
    {CollectRune, CollectRune, Tower},
    {RuneLevelOver, RuneLevelOver, Tower},
    {RuneUpgrade, RuneUpgrade, Tower},
    {Map_Tower_Try, Map_Tower_Try, Tower},
    {Map_Treasure, Map_Treasure_Try, Open<WindowType::kingsTreasure>, Contents::KingsTreasure},
    {ExploreBegin, ExploreComplete, Open<WindowType::Explore>, Contents::Explore},
    {Enchant, Enchant, Smithy<GDE_Smithy_Menu::Enchant>, Contents::Enchant},
    {CraftBegin, CraftAccessory, Smithy<GDE_Smithy_Menu::EquipCraft>, Contents::Craft},
    {CollectCraftMaterial, CollectCraftMaterial, Smithy<GDE_Smithy_Menu::MaterialCraft>,
     Contents::CraftMaterial},
    {CombineMaterial, CombineMaterial, Smithy<GDE_Smithy_Menu::MaterialCraft>, Contents::CraftMaterial},
    {CombineJewel, CombineJewel, Smithy<GDE_Smithy_Menu::JewelCraft>, Contents::CraftJewel},
    {CraftComplete, CraftComplete, Open<WindowType::smithyWindow>},
    {Disassemble, Disassemble, EquipmentToDisassemble, Contents::Disassemble},
    {EquipJewel, EquipJewel, EquipmentForJewel, Contents::Jewel},
    {Map_PersonalStory, Map_PersonalStory, Hero<GameDB::ActorID_Mark>},
    {LearnSkill, EquipItem, Hero<GameDB::ActorID_Mark>},
    {MarkBasicTalentLevel, MarkSpec2TalentLevel, Hero<GameDB::ActorID_Mark>},
    {MarkSpec3TalentLevel, MarkSpec3TalentLevel, Hero<GameDB::ActorID_Mark>},
    {MarkTotalTalentLevel, MarkTotalTalentLevel, Hero<GameDB::ActorID_Mark>},
    {LionBasicTalentLevel, LionSpec2TalentLevel, Hero<GameDB::ActorID_Lion>},
    {LionSpec3TalentLevel, LionSpec3TalentLevel, Hero<GameDB::ActorID_Lion>},
    {LionTotalTalentLevel, LionTotalTalentLevel, Hero<GameDB::ActorID_Lion>},
    {ScarletBasicTalentLevel, ScarletSpec2TalentLevel, Hero<GameDB::ActorID_Scarlet>},
    {ScarletSpec3TalentLevel, ScarletSpec3TalentLevel, Hero<GameDB::ActorID_Scarlet>},
    {ScarletTotalTalentLevel, ScarletTotalTalentLevel, Hero<GameDB::ActorID_Scarlet>},
    {DailyMissionChange, DailyMissionChange, DailyMissions},
    {ShopGambleBuy, ShopGambleBuy, Open<WindowType::randomShop>, Contents::ShopGamble},
};
}  // namespace listed
using listed::ways;

// Tells the player when it is not.
bool CheckUnlocked(Contents contents) {
    if (contents == Contents::None || ContentsUnlockChecker::Instance()->IsContentUnlock(contents, 0))
        return true;
    Helper_Account::ShowContentsLockMsg(contents);
    return false;
}

// At that map; while it is closed, at the one that must be won first.
void OpenAdventureAt(const GDS_BattleMap& map, Difficulty difficulty) {
    AdventureDataMgr::Instance()->SetCurDifficultyType(difficulty);
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    MapDataMgr::Position position{map.ParentID, map.ID};
    if (!maps->IsUnlockedMap(position.chapter, position.map, map.MapType))
        position = maps->GetLastPlayablePosition(difficulty);
    BattleDataMgr::Instance()->SetBattleHandle(map.MapType, position.map, position.chapter);
    Open<WindowType::adventure>();
}

void OpenPlaceOfMap(int32_t mapID) {
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
    switch (map ? map->MapType : GDE_MapType::None) {
        case GDE_MapType::Adventure: return OpenAdventureAt(*map, Difficulty::Normal);
        case GDE_MapType::AdventureHard: return OpenAdventureAt(*map, Difficulty::Hard);
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
        case GDE_MapType::Daily: return Open<WindowType::dailyDungeon>();
        case GDE_MapType::Tower: return SelectBattleWindow::OpenTower();
        case GDE_MapType::KingsTreasure: return Open<WindowType::kingsTreasure>();
        default: return Open<WindowType::selectBattle>();
    }
}

}  // namespace

void MissionMgr::GoToRunMission(GDE_MissionType mtype, int32_t param) {
    if (mtype == GDE_MissionType::CompleteMap) return OpenPlaceOfMap(param);
    const Way* const way = std::ranges::find_if(
        ways, [=](const Way& each) { return each.first <= mtype && mtype <= each.last; });
    if (way != std::end(ways) && CheckUnlocked(way->needs)) way->go();
}

void MissionMgr::ShortCut_TryOpenTower() {
    if (!TutorialMgr::Instance()->IsPlayingTutorial() && CheckUnlocked(Contents::Tower))
        SelectBattleWindow::OpenTower();
}
