#include "lobby/select/AdventureWindow.h"

#include "assets/IconCacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/storage/Battle.h"
#include "data/tables/BattleTables.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/bar/TopMenuBar.h"
#include "lobby/select/AdventrueDifficulty.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/CombatIconGroup.h"
#include "lobby/select/MapDataMgr.h"
#include "lobby/select/ScenarioMapList.h"
#include "net/account/ContentsUnlockChecker.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ChapterWindow, MainWindow,
                   FIELDS(_chapterGroup, scenarioMapList, _txtChapterName, _txtChapterDesc, _imageChapter,
                          _helpList))
DESCRIBE_COMPONENT(AdventureWindow, ChapterWindow, FIELDS(_difficultyBtns, _txtChapterIndex))
DESCRIBE_COMPONENT(KingsTreasureWindow, ChapterWindow, FIELDS())

namespace {

using Position = MapDataMgr::Position;

constexpr Position firstTreasure{201, 1501};

// The selected battle's chapter and map, as far as it has them.
Position SelectedOr(Position otherwise) {
    const BattleHandle& handle = SelectedBattle();
    return {handle.curChapterScript ? handle.curChapterID() : otherwise.chapter,
            handle.curMapScript ? handle.curMapID() : otherwise.map};
}

void SelectHandleOfDifficulty() {
    const GDE_DifficultyType difficulty = AdventureDataMgr::Instance()->curDifficultyType();
    if (difficulty == GDE_DifficultyType::Normal)
        BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::Adventure);
    if (difficulty != GDE_DifficultyType::Hard) return;
    if (ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::AdventureHard))
        BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::AdventureHard);
    else
        MapDataMgr::Instance()->ChangeAdventureDifficulty(GDE_DifficultyType::Normal);
}

// A stored position that is not open is replaced by the farthest one that is.
Position LoadOpenPosition(GDE_DifficultyType difficulty) {
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    Position position = MapDataMgr::LoadLastPosition(SelectedBattle().fixedMapType());
    if (maps->IsUnlockedMap(position.chapter, position.map, GDE_MapType::None)) return position;
    position = maps->GetLastPlayablePosition(difficulty);
    DataStorage::Battle::SaveDifficulty(difficulty);
    MapDataMgr::SaveLastPosition(difficulty, position);
    return position;
}

// Who has just finished a chapter finds the next one, and who comes back from another map finds that.
Position ChoosePosition(GDE_DifficultyType difficulty) {
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    const Position last = LoadOpenPosition(difficulty);
    if (last.chapter == 0 || SelectedOr(last).map != last.map ||
        last.chapter != maps->GetLastClearedChapterID(difficulty) ||
        last.map != maps->GetLastUnlockedMapID(last.chapter))
        return SelectedOr(last);
    const int32_t next = maps->GetNextChapterID(difficulty, last.chapter);
    return {next, maps->GetLastUnlockedMapID(next)};
}

}  // namespace

// ---- ChapterWindow ----

void ChapterWindow::ShowSelection(int32_t chapterID, int32_t mapID) {
    BattleDataMgr::Instance()->SetChapterMap(chapterID, mapID);
    _chapterGroup->Init(CombatGroupType::chapter);
    InitChapterInfo();
    scenarioMapList->Init(false);
    scenarioMapList->SetButtonScrollUI();
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu) bar->updateModeMainWindowUI();
}

void ChapterWindow::ShowChapter(const std::string& banner) {
    const DataRef<GDS_BattleChapter> chapter = SelectedBattle().curChapterScript;
    if (chapter)
        _imageChapter->SetSprite(IconCacheMgr::Instance()->Load(AssetBundleType::UI_ChapterBanner, banner));
    const std::string key = chapter ? chapter->InName : std::string();
    Helper_UI::Write(_txtChapterName, Localized(key));
    Helper_UI::Write(_txtChapterDesc, Localized(key + "_desc"));
}

// ---- AdventureWindow ----

void AdventureWindow::InitWindow() { AdventureDataMgr::Instance()->InitChapterScriptList(); }

Routine AdventureWindow::OnProcess_Open() {
    ListenWhileOpen(AdventureDataMgr::eventChangedDiff, Bind<&AdventureWindow::OnChangedDiff>(this));
    ListenWhileOpen(AdventureDataMgr::eventSetChapterMap, Bind<&AdventureWindow::OnSetChapterMap>(this));
    Init();
    co_await NextFrame();
}

Routine AdventureWindow::OnProcess_Close() {
    AdventureDataMgr::Instance()->SetEventCloseMapList();
    BattleDataMgr::Instance()->isGotoAdventure = false;
    co_await NextFrame();
}

void AdventureWindow::Init() {
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    SelectHandleOfDifficulty();  // turning a closed Hard back runs all this once more, inside
    UpdateDifficultyButtons();
    const Position position = ChoosePosition(AdventureDataMgr::Instance()->curDifficultyType());
    ShowSelection(position.chapter, position.map);
}

void AdventureWindow::UpdateDifficultyButtons() {
    for (const Ref<AdventrueDifficulty>& button : _difficultyBtns) button->UpdateDifficulyState();
}

void AdventureWindow::InitChapterInfo() {
    const DataRef<GDS_BattleChapter> chapter = SelectedBattle().curChapterScript;
    const int32_t index =
        chapter ? AdventureDataMgr::Instance()->GetBattleChapterIndex(chapter->DifficultyType, chapter->ID)
                : 0;
    Helper_UI::Write(_txtChapterIndex, Localized("ui_common_chapter", {std::to_string(index + 1)}));
    ShowChapter(chapter ? chapter->BannerPath : std::string());
}

GDE_DifficultyType AdventureWindow::GetScenarioDiffType(int32_t index) {
    return index == 0   ? GDE_DifficultyType::Normal
           : index == 1 ? GDE_DifficultyType::Hard
                        : GDE_DifficultyType::None;
}

int32_t AdventureWindow::GetScenarioDiffIndex(GDE_DifficultyType difficulty) {
    return difficulty == GDE_DifficultyType::Normal ? 0 : difficulty == GDE_DifficultyType::Hard ? 1 : -1;
}

// ---- KingsTreasureWindow ----

Routine KingsTreasureWindow::OnProcess_Open() {
    ListenWhileOpen(AdventureDataMgr::eventSetChapterMap, Bind<&KingsTreasureWindow::OnSetChapterMap>(this));
    Init();
    co_await NextFrame();
}

Routine KingsTreasureWindow::OnProcess_Close() {
    BattleDataMgr::Instance()->isGotoAdventure = false;
    co_await NextFrame();
}

void KingsTreasureWindow::Init() {
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::KingsTreasure);
    const Position position = SelectedOr(firstTreasure);
    ShowSelection(position.chapter, position.map);
}
