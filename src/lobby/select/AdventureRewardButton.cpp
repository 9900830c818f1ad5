#include "lobby/select/AdventureRewardButton.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/tables/BattleTables.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/space/Sprite.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(AdventureRewardButton, Component,
                   FIELDS(nextEffectObj, mapEffectObj, replayEffectObj, nextButtonImg, enableSprite,
                          disableSprite, buttonArray, _nextButton),
                   OPERATIONS(OnClickNextMap))
DESCRIBE_COMPONENT(NoxTowerRewardButton, Component, FIELDS(), OPERATIONS(OnNextNoxTower))
DESCRIBE_COMPONENT(AdventureRewardLoseButton, Component, FIELDS(), OPERATIONS(OnClickLoseMapBtn))

// Answers whether the floor above the played one is closed, and then tells why.
static bool TellTowerLimit(const GDS_BattleTower& played) {
    const int32_t next = played.MapLevel + 1;
    const std::string limit = BattleDataMgr::Instance()->FindTowerLimit(next);
    if (!limit.empty()) Tell(limit, {std::to_string(next)});
    return !limit.empty();
}

// ---- AdventureRewardButton ----

void AdventureRewardButton::OnEnable() {
    Listen(UIMgr::eventOpenSubWindow, Bind<&AdventureRewardButton::OnOpenSubWindow>(this));
    Listen(UIMgr::eventClosedSubWindow, Bind<&AdventureRewardButton::OnCloseSubWindow>(this));
}

void AdventureRewardButton::Init() {
    const BattleHandle& handle = SelectedBattle();
    _curChapterID = handle.curChapterID();
    _curMapID = handle.curMapID();
    EnableNextButton(!MapDataMgr::Instance()->IsLastMapInChapter(_curChapterID, _curMapID));
}

void AdventureRewardButton::InitNox() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const DataRef<GDS_BattleTower> floor = battle->selectedBattleHandle()->curTowerScript;
    if (battle->IsNoxMap() && floor) EnableNextButton(battle->FindTowerLimit(floor->MapLevel + 1).empty());
}

void AdventureRewardButton::EnableNextButton(bool on) {
    if (nextButtonImg) nextButtonImg->SetSprite(on ? enableSprite : disableSprite);
    Helper_UI::SetEnabled(_nextButton, on);
}

void AdventureRewardButton::SetInteractable(bool _interactable) {
    for (const Ref<Button>& button : buttonArray) Helper_UI::SetInteractive(button, _interactable);
    if (mapEffectObj && mapEffectObj->IsActiveSelf()) PointOut();
}

void AdventureRewardButton::OnClickNextMap() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;  // it will show the selected battle
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const DataRef<GDS_BattleTower> floor = battle->selectedBattleHandle()->curTowerScript;
    if (battle->IsNoxMap() && floor) TellTowerLimit(*floor);
    if (!battle->isChapterMap() && !battle->IsKingsTreasureMap()) return;
    SetNextMap();
    if (!battle->curBattleStage) return;
    battle->curBattleStage->SetVisible_CombatPrepareArea(true);
    UIMgr::Instance()->OpenWindow(WindowType::combatPrepare);
}

void AdventureRewardButton::SetNextMap() {
    int32_t index = MapDataMgr::GetMapIndex(_curChapterID, _curMapID);
    if (index < 0) return;
    if (index + 1 < MapDataMgr::GetChapterMaxIndex(_curChapterID))
        ++index;
    else if (CheckNextChapter())
        index = 0;

    DataRows<GDS_BattleMap> maps;
    MapDataMgr::Instance()->FindMapList(_curChapterID, maps);
    const DataRef<GDS_BattleMap> map = index < std::ssize(maps) ? maps[static_cast<size_t>(index)] : nullptr;
    BattleDataMgr::Instance()->SetBattleHandle(map, _curChapterID);
}

bool AdventureRewardButton::CheckNextChapter() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!battle->isChapterMap() && !battle->IsKingsTreasureMap()) return false;
    const DataRows<GDS_BattleChapter>& chapters =
        battle->isChapterMap() ? AdventureDataMgr::Instance()->GetCurChapterList()
                               : MapDataMgr::Instance()->GetChapters(GDE_MapType::KingsTreasure);
    const int32_t index = AdventureDataMgr::IndexOf(chapters, battle->selectedBattleHandle()->curChapterID());
    if (index < 0 || index + 1 >= std::ssize(chapters)) return false;
    _curChapterID = chapters[static_cast<size_t>(index) + 1]->ID;
    return true;
}

void AdventureRewardButton::OnOpenSubWindow(SubWindowType) { ShowEffects(false, false, false); }

void AdventureRewardButton::OnCloseSubWindow(SubWindowType) {
    if (!UIMgr::Instance()->IsOpenSubWindowList()) PointOut();
}

// Anew when the buttons come on: until then none of them is.
void AdventureRewardButton::PointOut() {
    if (_nextButton) {
        const bool canGoOn = _nextButton->IsEnabled() && _nextButton->IsInteractive();
        Helper_UI::SetActive(nextEffectObj, canGoOn);
        Helper_UI::SetActive(mapEffectObj, !canGoOn);
    }
    Helper_UI::SetActive(replayEffectObj, true);
}

void AdventureRewardButton::SetTutorial(bool _toLobby) { ShowEffects(!_toLobby, !_toLobby, _toLobby); }

void AdventureRewardButton::ShowEffects(bool next, bool map, bool replay) {
    Helper_UI::SetActive(nextEffectObj, next);
    Helper_UI::SetActive(mapEffectObj, map);
    Helper_UI::SetActive(replayEffectObj, replay);
}

// ---- The tower, and defeats ----

void NoxTowerRewardButton::OnNextNoxTower() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (battle->curBattleStage) {
        const WindowType window = UIMgr::GetPrepareWindowType(battle->selectedBattleHandle()->fixedMapType());
        if (const DataRef<GDS_BattleTower> floor = battle->selectedBattleHandle()->curTowerScript) {
            if (TellTowerLimit(*floor)) return;
            battle->SelectTower(floor->MapLevel + 1);
        }
        battle->curBattleStage->SetVisible_CombatPrepareArea(true);
        UIMgr::Instance()->OpenWindow(window);
    }
    battle->ReplayStepWithSmartCaching = BattleScenarioReplayStepEnum::SELECT;
}

void AdventureRewardLoseButton::OnClickLoseMapBtn() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const Shared<BattleHandle> handle = battle->selectedBattleHandle();
    const BattleFinishType end = handle->lastBattleFinishType;
    if (end != BattleFinishType::Lose && end != BattleFinishType::TimeOver) return;
    const WindowType window = battle->isChapterMap()         ? WindowType::adventure
                              : battle->isDailyBattleMap()   ? WindowType::dailyDungeon
                              : battle->IsKingsTreasureMap() ? WindowType::kingsTreasure
                                                             : WindowType::none;
    handle->TryGotoLobby(window, SubWindowType::none);
}
